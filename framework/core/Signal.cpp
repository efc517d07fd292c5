#include "framework/core/Signal.h"

namespace framework::detail {

namespace {

using Callback = Listeners::Callback;

bool isSame(const Callback& one, const Callback& other) {
    return one.target == other.target && one.function == other.function;
}

void addTo(Listeners::List& list, const Callback& callback) {
    auto changed = std::make_shared<std::vector<Callback>>();
    if (list) {
        for (const Callback& old : *list) {
            if (old.life.expired()) continue;
            if (isSame(old, callback)) return;
            changed->push_back(old);
        }
    }
    changed->push_back(callback);
    list = std::move(changed);
}

}  // namespace

Listeners::Listeners() = default;

Listeners::~Listeners() {
    if (_lists) _lists->gone = true;
}

void Listeners::add(const Callback& callback) { addTo(lists().normal, callback); }

void Listeners::addOnce(const Callback& callback) { addTo(lists().once, callback); }

void Listeners::remove(const Callback& callback) {
    if (!_lists || !_lists->normal) return;
    auto changed = std::make_shared<std::vector<Callback>>(*_lists->normal);
    std::erase_if(*changed, [&](const Callback& old) { return isSame(old, callback); });
    _lists->normal = changed->empty() ? nullptr : std::move(changed);
}

void Listeners::clear() {
    if (_lists) _lists->normal = _lists->once = nullptr;
}

Listeners::List Listeners::normal() const { return _lists ? _lists->normal : nullptr; }

void Listeners::setNormal(List list) { lists().normal = std::move(list); }

bool Listeners::dispatch(Call call, const void* arguments) const {
    const std::shared_ptr<Lists> lists = _lists;
    if (!lists) return true;
    const auto callAll = [&](const List& list) {
        if (!list) return;
        for (const Callback& callback : *list)
            if (!lists->gone && !callback.life.expired()) call(callback, arguments);
    };
    callAll(List(lists->normal));  // a copy, which a listener's changes leave alone
    // Off the list first: one of them may dispatch the signal again.
    callAll(std::exchange(lists->once, nullptr));
    lists->once = nullptr;  // whom they added came too late
    return !lists->gone;
}

std::weak_ptr<const void> Listeners::forever() {
    static const std::shared_ptr<const void> always = std::make_shared<char>();
    return always;
}

Listeners::Lists& Listeners::lists() {
    if (!_lists) _lists = std::make_shared<Lists>();
    return *_lists;
}

}  // namespace framework::detail
