#include "app/services/FacebookResult.h"

#include <algorithm>
#include <utility>

#include "platform/data/Json.h"

namespace app {

FacebookResult::FacebookResult(std::string_view json) {
    try {
        platform::JsonReader reader(json);
        std::string key;
        for (reader.beginObject(); reader.nextKey(key);) _values[key] = reader.skip();
    } catch (const platform::DataError&) {
        _values.clear();
    }
}

std::string FacebookResult::getText(std::string_view key) const {
    try {
        return platform::JsonReader(raw(key)).readText();
    } catch (const platform::DataError&) {
        return {};
    }
}

std::vector<FacebookResult> FacebookResult::getDictionaries(std::string_view key) const {
    std::vector<FacebookResult> dictionaries;
    if (!raw(key).starts_with('[')) return dictionaries;
    platform::JsonReader reader(raw(key));
    for (reader.beginList(); reader.nextItem();)
        if (std::string_view entry = reader.skip(); entry.starts_with('{')) dictionaries.emplace_back(entry);
    return dictionaries;
}

// A name stands on one line, whatever its owner has typed.
SocialUser FacebookResult::getUser() const {
    std::string name = containsKey("name") ? getText("name") : getText("first_name") + " " + getText("last_name");
    std::ranges::replace_if(name, [](char letter) { return letter == '\n' || letter == '\r' || letter == '\t'; }, ' ');
    FacebookResult picture = getDictionary("picture").getDictionary("data");
    return {.id = getText("id"),
            .name = std::move(name),
            .pictureUrl = picture.getText("url"),
            .isDefaultPicture = picture.getFlag("is_silhouette")};
}

std::vector<SocialUser> FacebookResult::getUserFriends() const {
    std::vector<SocialUser> friends;
    for (const FacebookResult& entry : getDictionary("friends").getDictionaries("data"))
        friends.push_back(entry.getUser());
    return friends;
}

std::string_view FacebookResult::raw(std::string_view key) const {
    auto found = _values.find(key);
    return found == _values.end() ? std::string_view() : found->second;
}

}  // namespace app
