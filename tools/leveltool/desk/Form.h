#pragma once

#include <functional>
#include <list>
#include <string>
#include <vector>

#include "platform/scene/Object.h"
#include "tools/leveltool/desk/BoardView.h"
#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// Two-way binding of the controls below an object, which are found by their names. Data flows in a circle: a control
// runs an action, the status line says what came of it, and then every control shows what is stored. So no control has
// a state of its own, and a text that was refused is gone at once.
class Form : public platform::Tracked {
public:
    using Action = std::function<Outcome()>;
    using Condition = std::function<bool()>;
    using Text = std::function<std::string()>;
    using Edit = std::function<Outcome(std::string_view)>;

    // A whole window, with a label "Status".
    explicit Form(platform::Object& root) : _root(root), _window(*this) {}
    Form(platform::Object& root, Form& window) : _root(root), _window(window) {}

    void act(const Action& action);
    void show();
    void dropEdit();  // what is half typed was meant for something that is gone

    // A form within this one. While it is hidden its controls ask for nothing.
    Form& part(std::string_view name, Condition isShown);
    // Copies of a document, as many as there are just now. `bind` is called once for each place.
    void rows(std::string_view name, std::string document, std::function<std::size_t()> count,
              std::function<void(Form& row, std::size_t index)> bind);

    // The empty name is the form's own object.
    void button(std::string_view name, Action action);
    void toggle(std::string_view name, Condition isOn, std::function<Outcome(bool)> change);
    void choice(std::string_view name, Condition isChosen, Action choose);  // one of several
    void field(std::string_view name, Text text, Edit edit);
    void number(std::string_view name, std::function<int()> value, Edit edit);
    // For what is only read by a later action.
    void field(std::string_view name, std::string& stored);
    void number(std::string_view name, int& stored, int least = 0, int most = INT32_MAX);
    void label(std::string_view name, Text text);
    void icon(std::string_view name, std::function<CellLook()> look);
    void onShow(std::function<void()> show) { _shows.push_back(std::move(show)); }

    platform::Object& object(std::string_view name = {}) const;  // throws where there is none
    // The first such component on that object or below it.
    template <class C>
    C& get(std::string_view name) const {
        if (C* found = object(name).find<C>(platform::Among::All)) return *found;
        fail(name);
    }

private:
    [[noreturn]] void fail(std::string_view name) const;
    void tell(const Outcome& outcome, bool isRefused);
    void showIf(bool isShown);

    platform::Object& _root;
    Form& _window;
    std::list<Form> _parts;
    std::vector<std::function<void()>> _shows;
    bool _isShowing = false;  // of the window: what controls tell meanwhile is no news
};

}  // namespace tools
