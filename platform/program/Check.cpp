#include "platform/program/Check.h"

#include "platform/render/Pictures.h"
#include "platform/ui/Label.h"
#include "platform/ui/Localization.h"

namespace platform {

std::vector<std::string> findFaults(Scenes& scenes) {
    std::vector<std::string> faults = checkPictures(scenes.assets().folder() / "pictures");
    const Localization& texts = scenes.world().get<Localization>();
    for (const std::string& name : scenes.names()) {
        try {
            scenes.check(name, [&](const Object& made) {
                std::size_t outer = made.parent()->path().size() + 1;
                for (const Label* label : made.findAll<Label>(Among::All))
                    if (!label->key.empty() && texts.text(label->key).empty())
                        faults.push_back("scenes/" + name + ".json: " + label->object().path().substr(outer) +
                                         ": there is no text " + label->key);
            });
        } catch (const std::exception& error) {
            faults.push_back(error.what());
        }
    }
    return faults;
}

}  // namespace platform
