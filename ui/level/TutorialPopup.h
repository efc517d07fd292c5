#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <variant>

#include "framework/view/UIPopupView.h"
#include "platform/ui/Label.h"

namespace ui {

// The side of its target on which the arrow stands.
enum class ArrowPositioningType : std::int32_t { OnTheRight, OnTheTop, OnTheLeft, OnTheBottom };

// The tutorial's pointer. It lies above all popups on an object of its own, which is always active: hiding it only
// switches the picture off. One placement can be pending; another one, or hiding, calls it off.
class ArrowControl : public framework::UIViewBase {
public:
    struct Beside {
        platform::Handle<platform::Element> target;         // the arrow follows it, and is only seen while that is
        float spacing = 25;                                 // from its edge
        std::optional<ArrowPositioningType> wideSide = {};  // the side on a wide screen, where it is another one
    };
    using Place = std::variant<Beside, platform::Vec3>;  // or a point of the world
    struct Delay {
        float seconds = 0;
        std::optional<int> frames = {};  // without them it waits for the frame's end, when the layout has settled
    };

    platform::Handle<platform::Object> arrowImage;

    void positioningArrow(ArrowPositioningType side, Place place);
    void delayedPositioningArrow(Delay delay, ArrowPositioningType side, Place place);

    void setVisible(bool isVisible) override;
    bool isVisible() const override { return _isVisible; }

protected:
    void lateUpdate() override { follow(); }

private:
    platform::Routine placeLater(Delay delay, ArrowPositioningType side, Place place);
    void follow();

    ArrowPositioningType _side = ArrowPositioningType::OnTheRight;
    Place _place = platform::Vec3();
    bool _isVisible = false;
};

// Tilmo's speech bubble.
class ContentPanel : public framework::UIViewBase {
public:
    platform::Handle<platform::Label> messageText;
    platform::Handle<platform::Element> nextButtonRectTransform;

    void setMessage(std::string message) { messageText->text = std::move(message); }
    void setNextButtonActive(bool isActive) { nextButtonRectTransform->object().setActive(isActive); }
};

// What Tilmo has to say about a step. It has no fader: every touch but those on its button goes through.
class TutorialPopup : public framework::UIPopupView {
public:
    platform::Handle<platform::Object> catImage;
    platform::Handle<platform::Object> topMarginContainer;  // moves the dialog down, off the goals
    platform::Handle<ContentPanel> contentPanel;
    platform::Handle<ArrowControl> arrowControl;
    platform::Event<> nextButtonClicked;

    void setDialogActive(bool isActive);
    void setMessage(std::string message) { contentPanel->setMessage(std::move(message)); }
    void setNextButtonActive(bool isActive) { contentPanel->setNextButtonActive(isActive); }
    platform::Element& nextButtonRectTransform() const { return *contentPanel->nextButtonRectTransform; }
    void enableTopMarginContainer(bool isEnabled = true) { topMarginContainer->setActive(isEnabled); }

    void setArrowActive(bool isActive) { arrowControl->setVisible(isActive); }
    bool isArrowVisible() const { return arrowControl->isVisible(); }
};

const platform::Type& typeOf(const ArrowControl*);
const platform::Type& typeOf(const ContentPanel*);
const platform::Type& typeOf(const TutorialPopup*);

}  // namespace ui
