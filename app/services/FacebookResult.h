#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace app {

struct SocialUser {
    std::string id;
    std::string name;
    std::string pictureUrl;
    bool isDefaultPicture = false;  // the network has only its silhouette

    bool operator==(const SocialUser&) const = default;
};

// A dictionary of the network's, read leniently: a key that is missing, or holds a value of another type, gives the
// default. What is no JSON object is an empty dictionary.
class FacebookResult {
public:
    explicit FacebookResult(std::string_view json);

    bool containsKey(std::string_view key) const { return _values.contains(key); }
    std::string getText(std::string_view key) const;
    bool getFlag(std::string_view key) const { return raw(key) == "true"; }
    FacebookResult getDictionary(std::string_view key) const { return FacebookResult(raw(key)); }
    std::vector<FacebookResult> getDictionaries(std::string_view key) const;  // of a list; other entries are skipped

    SocialUser getUser() const;
    std::vector<SocialUser> getUserFriends() const;

private:
    std::string_view raw(std::string_view key) const;

    std::map<std::string, std::string, std::less<>> _values;  // each as JSON
};

}  // namespace app
