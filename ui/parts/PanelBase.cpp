#include "ui/parts/PanelBase.h"

#include <stdexcept>
#include <utility>

namespace ui {

void PanelBase::setItemAvatar(std::string_view id, const platform::Picture* picture) {
    if (PanelItemBase* row = findItem(id)) row->setAvatar(picture);
}

void PanelBase::setItemName(std::string_view id, std::string name) {
    if (PanelItemBase* row = findItem(id)) row->setName(std::move(name));
}

void PanelBase::setItemButtonEnable(const std::string& id, bool isEnable) {
    if (isEnable)
        _waitingIds.erase(id);
    else
        _waitingIds.insert(id);
    if (PanelItemBase* row = findItem(id)) row->button->isInteractable = isEnable;
}

void PanelBase::enableAllButtons() {
    for (const std::string& id : std::exchange(_waitingIds, {})) setItemButtonEnable(id, true);
}

void PanelBase::reload() {
    _loadedCells = getNumberOfCells();
    scroller->setRows({.count = [this] { return int(_loadedCells); },
                       .height = [this](int) { return _cellSize; },
                       .cell = [this](int row) -> platform::Object& { return getCellView(std::size_t(row)); }});
}

PanelItemBase& PanelBase::addPanelItem(std::string id, const platform::Picture* picture, std::string name) {
    PanelItemBase& row = listenTo(panelItemPrefab.create(*panelItemConteiner));
    row.setup(picture, std::move(name), std::move(id));
    return row;
}

// The data may be a model's own list, which a reply can replace at any time.
void PanelBase::lateUpdate() {
    if (getNumberOfCells() != _loadedCells) reload();
}

platform::Object& PanelBase::getCellView(std::size_t dataIndex) {
    PanelItemBase& row = listenTo(scroller->cellFor(panelItemPrefab));
    row.button->isInteractable = true;
    bind(row, dataIndex);
    if (_waitingIds.contains(row.itemId())) row.button->isInteractable = false;
    return row.object();
}

PanelItemBase& PanelBase::listenTo(platform::Object& cell) {
    auto* row = cell.get<PanelItemBase>();
    if (!row) throw std::logic_error(panelItemPrefab.name() + " is no row of a list");
    if (!row->buttonClicked.hasListeners())  // a recycled row has it already
        row->buttonClicked.connect(*this, [this](const std::string& id) { onItemClicked(id); });
    return *row;
}

PanelItemBase* PanelBase::findItem(std::string_view id) const {
    for (const platform::ScrollList::Cell& cell : scroller->cells()) {
        auto* row = cell.object ? cell.object->get<PanelItemBase>() : nullptr;
        if (row && row->itemId() == id) return row;
    }
    return nullptr;
}

}  // namespace ui
