#pragma once

#include "tools/leveltool/desk/CellPictures.h"
#include "tools/leveltool/desk/Form.h"
#include "tools/leveltool/replay/LTMementoController.h"

namespace tools {

// The replay viewer's window (docs/level_tool.md).
class ReplayViewer : public platform::Component {
public:
    static ReplayViewer& open(platform::Scenes& scenes);
    explicit ReplayViewer(platform::Object& scene);

    void openPack(const std::string& path);

protected:
    void created() override;

private:
    void bindInputs();
    void bindSteps();
    void bindState(Form& form);
    CellLook lookOf(engine::PVector2 cell) const;

    LTMementoController _controller;
    CellPictures _pictures;
    Form _form;
};

}  // namespace tools
