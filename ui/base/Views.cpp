#include "ui/base/Views.h"

#include <boost/algorithm/string/predicate.hpp>
#include <stdexcept>
#include <string>

#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(Popups, (), (POPUP_NAMES))
BOOST_DESCRIBE_STRUCT(Views, (),
                      (menuWindow, loadingLobbyWindow, lobbyWindow, loadingInGameWindow, inGameWindow, resourcesPanel,
                       overlay, canvasesToResize, objectsToScale))
const platform::Type& typeOf(const Views*) { return platform::record<Views>("Views"); }

void Views::findPopups() {
    boost::mp11::mp_for_each<boost::describe::describe_members<Popups, boost::describe::mod_public>>([&](auto member) {
        Popup& popup = this->*member.pointer;
        for (const auto& object : overlay->child("Popups")->children())
            if (boost::iequals(object->name(), member.name)) popup = object->get<framework::UIPopupView>();
        if (!popup) throw std::logic_error("shell/Interface has no popup by the name of " + std::string(member.name));
    });
}

}  // namespace ui
