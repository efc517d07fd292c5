#include <fstream>
#include <gmock/gmock.h>

#include "platform/scene/Fields.h"
#include "platform/scene/Scenes.h"
#include "tests/support/TemporaryFolder.h"

namespace demo {

using namespace platform;

struct Label : Component {
    std::string text;
    Colour colour;
    float size = 20;
};
BOOST_DESCRIBE_STRUCT(Label, (), (text, colour, size))
const Type& typeOf(const Label*) { return record<Label>("Label"); }

struct Button : Component {
    Event<> clicked;
    Event<bool> toggled;
};
BOOST_DESCRIBE_STRUCT(Button, (), (clicked, toggled))
const Type& typeOf(const Button*) { return record<Button>("Button"); }

struct Popup : Component {
    Handle<Label> title;
    std::vector<Handle<Object>> stars;
    Template star;
    std::string calls;

    void close() { calls += "close "; }
    void pick(int number, const std::string& name) { calls += std::to_string(number) + name + ' '; }
    void mark(const Handle<Object>& object, bool isOn) { calls += object->name() + (isOn ? "+ " : "- "); }
    void created() override { calls += title ? title->text + ' ' : "no title "; }
};
BOOST_DESCRIBE_STRUCT(Popup, (), (title, stars, star, close, pick, mark))
const Type& typeOf(const Popup*) { return record<Popup>("Popup"); }

struct ScenesTest : testing::Test {
    TemporaryFolder folder;
    World world;
    Scenes& scenes = world.root().add<Scenes>(Resources(folder));

    ScenesTest() {
        scenes.registerComponents<Label, Button, Popup>();
        write("names", R"({"ink": "#102030", "big": 40, "alert": "$ink" /* the same */})");
    }

    void write(const std::string& name, std::string_view text) {
        auto file = folder / (name + ".json");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    std::string fault(std::string_view document) {
        write("scenes/faulty", document);
        scenes.forgetAll();
        std::string faults;
        for (int again = 0; again < 2; ++again) try {
                scenes.check("faulty");
            } catch (const DataError& error) {
                faults = error.what();
            }
        return faults;
    }
    void click(const Object& object) { object.find<Button>(Among::All)->clicked.raise(); }
};

TEST_F(ScenesTest, AnEventRaisesAnother) {
    write("scenes/Relay", R"({
        "Popup": {},
        "Button": {"clicked": ["Button.toggled", true], "toggled": ["Popup.mark", "."]}
    })");
    Object& relay = scenes.create("Relay");
    click(relay);
    EXPECT_EQ(relay.get<Popup>()->calls, "no title Relay+ ");
}

TEST_F(ScenesTest, ADocumentBecomesATree) {
    write("scenes/ui/Button", R"({
        // What all buttons share.
        "scale": 2, "Button": {},
        "children": {"Text": {"Label": {"text": "OK", "colour": "$alert"}}}
    })");
    write("scenes/Quit", R"({
        "Popup": {"title": "Title", "stars": ["Stars/One", "Stars/Two"], "star": "ui/Button"},
        "children": {
            "Title": {"position": [1, 2, -3], "Label": {"text": "Quit?", "size": "$big"}},
            "Stars": {"active": false, "children": {"One": {}, "Two": {}}},
            "Yes": {
                "template": "ui/Button", "Button": {"clicked": "Popup.close", "toggled": ["Popup.mark", "Stars/Two"]},
                "change": {"Text": {"Label": {"text": "Yes"}}},
                "children": {"Badge": {}}
            },
            "No": {"template": "ui/Button", "Button": {"clicked": [["Popup.pick", 7, "x"], ["Popup.close"]]}}
        }
    })");
    Template quit = scenes.get("Quit");
    for (int copy = 0; copy < 2; ++copy) {
        Object& scene = quit.create(world.root());
        Popup& popup = *scene.get<Popup>();
        EXPECT_EQ(popup.calls, "Quit? ");
        EXPECT_EQ(popup.title, scene.child("Title")->get<Label>());
        EXPECT_EQ(popup.title->size, 40);
        EXPECT_EQ(scene.child("Title")->position(), Vec3(1, 2, -3));
        ASSERT_EQ(popup.stars.size(), 2u);
        EXPECT_EQ(popup.stars[1], scene.child("Stars/Two"));
        EXPECT_FALSE(popup.stars[1]->isActiveInTree());

        const Label& yes = *scene.child("Yes/Text")->get<Label>();
        EXPECT_EQ(yes.text, "Yes");
        EXPECT_EQ(yes.colour, (Colour{16 / 255.f, 32 / 255.f, 48 / 255.f, 1}));
        EXPECT_EQ(scene.child("No/Text")->get<Label>()->text, "OK");
        EXPECT_EQ(scene.child("Yes")->scale().y, 2);
        EXPECT_TRUE(scene.child("Yes/Badge"));

        popup.calls.clear();
        click(*scene.child("Yes"));
        click(*scene.child("No"));
        scene.child("Yes")->get<Button>()->toggled.raise(true);
        EXPECT_EQ(popup.calls, "close 7x close Two+ ");
        EXPECT_EQ(popup.star.create(scene).name(), "Button");
    }
}

TEST_F(ScenesTest, AnErrorNamesWhoListened) {
    expectExceptions(2);
    std::vector<std::string> errors;
    auto listening = listenToLog([&](const LogLine& line) { errors.emplace_back(line.text); });
    write("scenes/Quit", R"({"Popup": {}, "Button": {"toggled": ["Popup.mark", null]}})");
    Event<bool>& toggled = scenes.create("Quit").get<Button>()->toggled;
    Connection broken = toggled.connect([](bool) { throw std::runtime_error("no stars"); });
    toggled.raise(true);
    EXPECT_THAT(errors, testing::ElementsAre(testing::StartsWith("Quit: Popup.mark: a handle has no "),
                                             testing::ContainsRegex("AnErrorNamesWhoListened.*: no stars")));
}

TEST_F(ScenesTest, ContentIsMadeWhenItIsFirstNeeded) {
    write("scenes/Frame", R"({
        "active": false,
        "content": {"Title": {"Label": {"text": "?"}}, "Close": {"Button": {}}}
    })");
    write("scenes/Shop", R"({
        "template": "Frame", "Popup": {"title": "Title"},
        "change": {"Title": {"Label": {"text": "Shop"}}, "Close": {"Button": {"clicked": "Popup.close"}}},
        "content": {"Coins": {"Label": {"text": "100"}}}
    })");
    write("scenes/App", R"({"children": {"Shop": {"template": "Shop"}, "Again": {"template": "Shop"}}})");
    Object& app = scenes.create("App");
    for (const char* name : {"Shop", "Again"}) {
        Object& shop = *app.child(name);
        EXPECT_TRUE(shop.children().empty());
        if (shop.name() == "Again") {
            shop.get<Popup>()->stars.resize(5);
            shop.complete();
        }
        shop.setActive(true);
        ASSERT_EQ(shop.children().size(), 3u);
        Popup& popup = *shop.get<Popup>();
        EXPECT_EQ(popup.calls, "Shop ");
        EXPECT_EQ(popup.title, shop.child("Title")->get<Label>());
        click(*shop.child("Close"));
        EXPECT_EQ(popup.calls, "Shop close ");
    }
}

TEST_F(ScenesTest, WhateverLeadsNowhereIsNamed) {
    write("scenes/Loop", R"({"children": {"Again": {"template": "Loop"}}})");
    const std::pair<const char*, const char*> faults[] = {
        {R"({"visible": true})", "faulty.json:1: visible: an object has no field of this name"},
        {R"({} {})", "faulty.json:1: "},
        {R"({"Imag": {}})", "Imag: there is no component"},
        {R"({"scale": 2, "template": "Loop"})", "template: the template comes first"},
        {R"({"children": {"A/B": {}}})", "children.A/B: this is no name for an object"},
        {R"({"children": {"A": {"content": {}}}})", "children.A.content: only a whole document can have content"},
        {"{\n\"children\": {\"A\": {\n\"Label\": {\"txt\": \"x\"}}}}",
         "faulty.json:3: children.A.Label.txt: Label has no"},
        {R"({"Label": {"size": "big"}})", "Label.size: "},
        {R"({"Label": {"size": "$huge"}})", "Label.size: no value is called $huge"},
        {R"({"Label": {"colour": "red"}})", "Label.colour: a colour is written like"},
        {R"({"Popup": {"title": "Titel"}, "children": {"Title": {}}})", "Popup.title: there is no object Titel"},
        {R"({"Popup": {"title": "Title"}, "content": {"Title": {}}})", "Popup.title: Title has no demo::Label"},
        {R"({"Popup": {"star": "effects/Star"}})", "Popup.star: there is no document effects/Star"},
        {R"({"Button": {"clicked": "Popup.close"}})", "Button.clicked: no object here has a Popup"},
        {R"({"Popup": {}, "Button": {"clicked": "Popup.shut"}})", "there is no operation Popup.shut"},
        {R"({"Popup": {}, "Button": {"clicked": ["Popup.pick", 1]}})", "Popup.pick needs other arguments"},
        {R"({"Popup": {}, "Button": {"clicked": ["Popup.pick", true, "x"]}})", "Button.clicked[1]: "},
        {R"({"children": {"A": {"template": "Loop"}}})", "Loop is made of itself"},
        {R"({"change": {"A/B": {}}})", "change.A/B: there is no object A/B"},
        {R"({"content": {"A": {}, "B": {"Label": {"txt": 1}}}})", "content.B.Label.txt: Label has no"},
    };
    for (const auto& [document, message] : faults)
        EXPECT_THAT(fault(document), testing::HasSubstr(message)) << document;
}

TEST_F(ScenesTest, ScenesLoadInTheBackground) {
    expectExceptions(1);
    write("scenes/Tree", R"({"Label": {"text": "tree"}})");
    write("scenes/Map", R"({"children": {"Tree": {"template": "Tree"}}})");
    auto load = scenes.load("Map");
    load->isAllowed = false;
    for (int i = 0; i < 20; ++i) world.step(0.1f);
    EXPECT_FLOAT_EQ(load->progress, 0.9f);
    EXPECT_FALSE(load->scene);
    load->isAllowed = true;
    world.step(0.1f);
    EXPECT_TRUE(load->isDone);
    EXPECT_EQ(load->scene, world.root().child("Map"));
    load->scene->destroy();
    EXPECT_TRUE(world.root().children().empty());

    auto faulty = scenes.load("Nowhere");
    for (int i = 0; i < 20; ++i) world.step(0.1f);
    EXPECT_TRUE(faulty->isDone);
    EXPECT_FALSE(faulty->scene);
}

}  // namespace demo
