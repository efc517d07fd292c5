#include "app/core/OfflineService.h"

#include <utility>

namespace app {

void OfflineService::initialize(const std::filesystem::path& folder, const OfflineConfiguration& configuration) {
    if (configuration.isEnabled)
        _buffer.emplace(folder, configuration.fileSizeLimitInBytes, configuration.filesNumberLimit);
}

void OfflineService::tryAddOfflineCommandResult(OfflineCommandData result) {
    if (_buffer) _buffer->addDataElement(std::move(result));
}

std::optional<OfflineCommandData> OfflineService::oldestRecord() const {
    return _buffer ? _buffer->oldest() : std::nullopt;
}

void OfflineService::removeOldestRecord() {
    if (_buffer) _buffer->removeOldest();
}

void OfflineService::clearBuffer() {
    if (_buffer) _buffer->clear();
}

std::string OfflineService::getBufferCodes() const { return _buffer ? _buffer->getJson() : std::string(); }

}  // namespace app
