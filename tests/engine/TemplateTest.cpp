#include "engine/scene/Template.h"

#include "engine/core/Json.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Files.h"
#include "engine/ui/RectTransform.h"
#include "tests/support/TestRun.h"

ENUM(Mood, Calm, Angry = 5)

struct Reward {
    RECORD(Reward)
    std::string id;
    int amount = 1;
    Ref<SceneObject> icon;
};
DESCRIBE(Reward) { FIELDS(id, amount, icon) }

class Gauge : public Component {
    COMPONENT(Gauge, Component)
public:
    float value = 0;
};
DESCRIBE(Gauge) { FIELDS(value) }

// One field of each kind.
class Everything : public Component {
    COMPONENT(Everything, Component)
public:
    bool flag = false;
    int whole = 7;
    uint8_t small = 0;
    double fraction = 0;
    std::string text;
    Mood mood = Mood::Calm;
    Vector2 size;
    Vector3 place;
    Quaternion turn;
    Color color;
    Ref<SceneObject> object, row;
    Ref<Gauge> gauge, second;
    List<Ref<Gauge>> gauges;
    Reward reward;
    List<Reward> rewards;
    Ptr<Reward> shared;
    List<int> numbers;

private:
    int m_hidden = 0;

public:
    int GetHidden() const { return m_hidden; }
};
DESCRIBE(Everything)
{
    FIELDS(flag, whole, small, fraction, text, mood, size, place, turn, color, object, row, gauge, second, gauges, reward, rewards, shared,
        numbers, m_hidden)
}

class TemplateTest : public EngineTest {
protected:
    Ref<SceneObject> Read(std::string_view json) { return Template::Read(Json::Parse(json), "Test.json"); }
};

TEST_F(TemplateTest, EveryKindOfFieldIsFilledAndCopied)
{
    Ref<SceneObject> source = Read(R"({
        "name": "Root", "tag": "test", "layer": 5, "rect": {"size": [300, 200]},
        "components": [{"class": "Everything",
            "flag": true, "whole": -3, "small": 255, "fraction": 0.25, "text": "Grüße", "mood": "Angry",
            "size": [1, 2], "place": [1, 2, 3], "turn": [0, 0, 90], "color": "@white 50%",
            "object": "Panel/Bar", "gauge": "Panel", "second": "Panel:Gauge[1]", "gauges": ["Panel", null, "Panel:Gauge[1]"],
            "reward": {"id": "gold", "icon": "Panel"}, "rewards": [{"amount": 2}, {"id": "x", "icon": ""}], "shared": {"id": "s"},
            "numbers": [3, 1, 2], "hidden": 9}],
        "children": [{"name": "Panel", "components": [{"class": "Gauge", "value": 1}, {"class": "Gauge", "value": 2, "enabled": false}],
                      "children": [{"name": "Bar", "active": false, "rect": {"anchors": [0, 0, 1, 0], "size": [-20, 30], "position": [0, 15]}}]}]})");
    SceneObject& copy = *Instantiate(source);
    const Everything& all = *copy.GetComponent<Everything>();
    EXPECT_TRUE(all.flag);
    EXPECT_EQ(all.whole, -3);
    EXPECT_EQ(all.small, 255);
    EXPECT_EQ(all.fraction, 0.25);
    EXPECT_EQ(all.text, "Grüße");
    EXPECT_EQ(all.mood, Mood::Angry);
    EXPECT_EQ(all.size, (Vector2{1, 2}));
    EXPECT_EQ(all.place, Vector3(1, 2, 3));
    EXPECT_NEAR(all.turn.ToEuler().z, 90, 1e-3);
    EXPECT_EQ(all.color, Color::FromBytes(255, 255, 255, 127));
    SceneObject& panel = copy.GetChild(0);
    EXPECT_EQ(all.object, &panel.GetChild(0));
    EXPECT_EQ(all.gauge, panel.GetComponent<Gauge>());
    EXPECT_EQ(all.second->value, 2);
    EXPECT_FALSE(all.second->IsComponentEnabled());
    EXPECT_EQ(all.gauges, (List<Ref<Gauge>>{all.gauge, nullptr, all.second}));
    EXPECT_EQ(all.reward.id, "gold");
    EXPECT_EQ(all.reward.icon, &panel);
    EXPECT_EQ(all.rewards[0].amount, 2);
    EXPECT_EQ(all.rewards[1].icon, &copy);
    EXPECT_EQ(all.shared->id, "s");
    EXPECT_EQ(all.numbers, (List<int>{3, 1, 2}));
    EXPECT_EQ(all.GetHidden(), 9);
    EXPECT_EQ(copy.GetTag() + copy.GetName(), "testRoot(Clone)");
    EXPECT_EQ(panel.GetLayer(), 5);
    EXPECT_EQ(panel.GetRectTransform().GetSize(), (Vector2{300, 200}));
    Rect bar = panel.GetChild(0).GetRectTransform().GetRect();
    EXPECT_EQ(bar.Size(), (Vector2{280, 30}));
    EXPECT_EQ(panel.GetChild(0).GetTransform().GetLocalPosition(), Vector3(0, -85));
    EXPECT_FALSE(panel.GetChild(0).IsActive());
    DestroyNow(source);
}

TEST_F(TemplateTest, WhatIsWrongIsReportedAndTheRestIsRead)
{
    const std::pair<const char*, const char*> cases[] = {
        {R"("whole": 1.5)", "/Root Everything.whole: a whole number is wanted"},
        {R"("whole": 3000000000)", "too large"},
        {R"("whole": "3")", "a number is wanted"},
        {R"("small": 256)", "too large"},
        {R"("small": -1)", "too large"},
        {R"("flag": 1)", "true or false"},
        {R"("mood": "angry")", "'angry' is no Mood"},
        {R"("color": "reddish")", "is no color"},
        {R"("size": [1])", "2 numbers"},
        {R"("nowhere": 1)", "no such field"},
        {R"("gauge": "Panel/Missing")", "there is no 'Panel/Missing'"},
        {R"("gauge": "")", "has no Gauge"},
        {R"("gauge": ":Everything")", "':Everything' is no Gauge"},
        {R"("object": "Panel:Gauge")", "'Panel:Gauge' is no SceneObject"},
        {R"("object": ":Unheard")", "no class Unheard"},
        {R"("gauges": ["", "Panel"])", "Everything.gauges[0]"},
        {R"("rewards": [{"amount": []}])", "rewards[0].amount"},
        {R"("row": "template:Prefabs/Missing")", "Prefabs/Missing"},
    };
    for (auto& [field, problem] : cases) {
        Ref<SceneObject> root = Read(R"({"name": "Root", "components": [{"class": "Everything", )" + std::string(field) +
                                     R"(, "text": "read"}], "children": [{"name": "Panel", "components": [{"class": "Gauge"}]}]})");
        EXPECT_TRUE(Logged(problem)) << field;
        EXPECT_EQ(root->GetComponent<Everything>()->text, "read") << field;
        DestroyNow(root);
    }
    Ref<SceneObject> root =
        Read(R"({"name": "Root", "colour": 1, "components": [{"class": "Unheard"}, {"class": "Component"}, 3, {"class": "Gauge"}],
        "children": [7, {"name": "Child", "layer": 40, "rect": {"size": "large", "wide": 1}}]})");
    for (const char* problem : {"colour is unknown", "no component class Unheard", "no component class Component", "Child.size", "wide"})
        EXPECT_TRUE(Logged(problem)) << problem;
    ExpectError("no layer 40");
    EXPECT_TRUE(root->GetComponent<Gauge>());
    EXPECT_EQ(root->GetChild(0).GetName(), "Child");
    DestroyNow(root);
    EXPECT_FALSE(Read("[]"));
    ExpectError("Test.json");
}

// What is wrong with one is logged as an error, which fails the test.
TEST_F(TemplateTest, AllThatTheGameShipsCanBeRead)
{
    const std::string& content = Files::PackagedFolder();
    int count = 0;
    for (const std::string& file : Files::Find(content + "/Prefabs", "*.json", Files::Depth::Below)) {
        if (file.ends_with("/prefabs_ui.json")) continue; // the short names of the others
        const std::string path = file.substr(content.size() + 1);
        EXPECT_TRUE(Template::Load(path.substr(0, path.rfind('.')))) << path;
        ++count;
    }
    EXPECT_GT(count, 0);

    for (const ClassInfo* type : ClassInfo::All())
        for (std::string_view path : type->Templates()) EXPECT_TRUE(Template::Load(path)) << path;
}
