#include "engine/scene/Scene.h"

#include "engine/assets/Content.h"
#include "engine/core/Routine.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "tests/support/TestRun.h"

#include <map>

// Files that exist for these tests only.
static std::map<std::string, std::string, std::less<>> s_files;
static const bool s_known = Content::AddSource([](std::string_view path, std::string_view extension, std::string* bytes) {
    auto found = s_files.find(std::string(path) + std::string(extension));
    if (found == s_files.end()) return false;
    if (bytes) *bytes = found->second;
    return true;
});

static std::string s_order;

class SceneGuest : public Component {
    COMPONENT(SceneGuest, Component)
public:
    void OnCreated() override { s_order += GetObject().GetName() + (FindFirst<SceneGuest>() ? "+" : "-"); }
    void OnFirstFrame() override { s_order += "first "; }
    void OnDestroyed() override { s_order += "gone:" + GetObject().GetName() + " "; }
};
DESCRIBE(SceneGuest) {}

class SceneKeeper : public Component {
    COMPONENT(SceneKeeper, Component)
};
DESCRIBE(SceneKeeper) { SCENE("Garden"); }

class SceneSurvivor : public Component {
    COMPONENT(SceneSurvivor, Component)
};
DESCRIBE(SceneSurvivor) { SCENE("Garden", Lasting::ThroughLoads); }

class SceneTest : public EngineTest {
protected:
    SceneTest()
    {
        s_order.clear();
        s_files = {
            {"scenes/Garden.json", R"({"ambientLight": "#808080", "objects": [
                {"name": "Tree", "components": [{"class": "SceneGuest"}], "children": [{"name": "Leaf", "place": {"position": [0, 1, 0]}}]},
                {"name": "Bird", "components": [{"class": "SceneGuest"}]}]})"},
            {"scenes/Street.json", R"({"objects": [{"name": "Lamp", "components": [{"class": "SceneGuest"}]}]})"},
            {"Prefabs/Lamp.json",
                R"({"name": "Lamp", "tag": "light", "children": [{"name": "Bulb"}], "components": [{"class": "SceneGuest"}]})"},
            {"Prefabs/Twin.json", R"({"name": "Twin", "children": [{"template": "Prefabs/Lamp"},
                {"name": "Right", "template": "Prefabs/Lamp", "place": {"position": [2, 0, 0]}}, {"template": "Prefabs/Twin"}]})"},
        };
    }
};

TEST_F(SceneTest, ALoadReplacesWhatDoesNotSurvive)
{
    SceneManager::Load("Garden");
    Ref<SceneObject> old = &SceneObject::Make("Old");
    EXPECT_FALSE(FindObject("Tree"));
    SceneManager::onSceneLoaded +=
        Callback<Ref<Scene>, LoadMode>([](Ref<Scene> scene, LoadMode) { s_order += "loaded:" + scene->GetName() + " "; });
    Frames(1);
    EXPECT_FALSE(old);
    EXPECT_EQ(s_order, "Tree+Bird+loaded:Garden ");
    EXPECT_EQ(SceneManager::GetActive().GetName(), "Garden");
    EXPECT_EQ(FindObject("Tree/Leaf")->GetTransform().GetPosition(), Vector3(0, 1, 0));
    // What the file leaves out is there all the same.
    EXPECT_TRUE(FindFirst<SceneKeeper>() && FindFirst<SceneSurvivor>());
    SceneManager::KeepThroughLoads(*FindObject("Bird"));
    s_order.clear();
    Frames(1);
    EXPECT_EQ(s_order, "first first ");

    s_order.clear();
    SceneManager::Load("Street");
    Frames(1);
    EXPECT_EQ(s_order, "gone:Tree Lamp+loaded:Street ");
    EXPECT_TRUE(FindObject("Bird") && FindFirst<SceneSurvivor>());
    EXPECT_FALSE(FindFirst<SceneKeeper>());

    SceneManager::Load("Garden", LoadMode::Additive);
    Frames(1);
    EXPECT_TRUE(FindObject("Lamp") && FindObject("Tree"));
    EXPECT_EQ(FindEvery<SceneSurvivor>().Count(), 1);
    EXPECT_EQ(SceneManager::GetActive().GetName(), "Street");
    const Ref<SceneObject> marked = FindObject("Tree/Leaf");
    DestroySoon(marked);
    SceneManager::Unload("Garden");
    EXPECT_FALSE(FindObject("Tree"));
    EXPECT_FALSE(marked) << "it must not outlive its scene";
}

TEST_F(SceneTest, AHeldLoadWaitsAndLetsOthersPass)
{
    Ptr<SceneLoad> load = SceneManager::LoadAsync("Garden", LoadMode::Additive);
    load->SetActivationAllowed(false);
    Frames(5);
    EXPECT_FLOAT_EQ(load->GetProgress(), 0.9f);
    EXPECT_THROW(RunToEnd([](Promise<> loaded) -> Routine { co_await loaded; }(load->Loaded())), std::logic_error);
    SceneManager::Load("Street");
    Frames(1);
    EXPECT_TRUE(FindObject("Lamp"));
    EXPECT_FALSE(FindObject("Tree"));
    load->SetActivationAllowed(true);
    Frames(1);
    EXPECT_TRUE(load->IsDone() && FindObject("Tree"));

    const Ptr<SceneLoad> late = SceneManager::LoadAsync("Garden", LoadMode::Additive);
    SceneManager::Load("Street");
    Frames(3);
    EXPECT_TRUE(late->Loaded().IsRejected() && !FindObject("Tree")) << "it would have joined the scene before";

    EXPECT_FALSE(SceneManager::CanLoad("Nowhere"));
    EXPECT_FALSE(SceneManager::CanLoad("../scenes/Garden"));
    Ptr<SceneLoad> missing = SceneManager::LoadAsync("Nowhere");
    Frames(1);
    EXPECT_TRUE(missing->Loaded().IsRejected());
    EXPECT_TRUE(FindObject("Lamp"));
    ExpectError("there is no scene Nowhere");
}

TEST_F(SceneTest, TemplatesCanBeMadeBeforeTheirScene)
{
    s_files["scenes/Fair.json"] = R"({"templatesAhead": ["template:Prefabs/Lamp:SceneGuest"], "objects": [{"template": "Prefabs/Lamp"}]})";
    for (const bool hasTime : {true, false}) {
        const Ptr<SceneLoad> load = SceneManager::LoadAsync("Fair");
        Frames(1);
        EXPECT_FALSE(load->IsDone());
        if (hasTime) Frames(5);
        else RunToEnd([](Promise<> loaded) -> Routine { co_await loaded; }(load->Loaded()));
        EXPECT_TRUE(load->IsDone() && FindObject("Lamp/Bulb"));
    }
}

TEST_F(SceneTest, TemplatesHoldOtherTemplates)
{
    Ref<SceneObject> source = Template::Load("Prefabs/Twin");
    ExpectError("there is no 'Prefabs/Twin'"); // not itself
    EXPECT_EQ(source, Template::Load("Prefabs/Twin"));
    EXPECT_FALSE(FindObject("Twin"));
    EXPECT_EQ(s_order, "");
    source->GetChild(0).SetName("Left"); // written before the copy
    Ref<SceneObject> twin = Instantiate(source);
    EXPECT_EQ(s_order, "Left+Right+");
    EXPECT_EQ(FindChild(*twin, "Right/Bulb")->GetTransform().GetPosition(), Vector3(2, 0, 0));
    EXPECT_EQ(FindObjectsWithTag("light").Count(), 2);
    EXPECT_FALSE(Template::Load("Prefabs/Nothing"));
}
