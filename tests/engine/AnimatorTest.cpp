#include "engine/animation/Animator.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Json.h"
#include "engine/scene/FieldReader.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "tests/support/TestRun.h"

namespace {
std::string s_log;

class Door : public Component {
    COMPONENT(Door, Component)
public:
    void OnOpened() { s_log += "opened "; }
    void Count(int number) { s_log += std::to_string(number) + " "; }
    void Tell(const ClipEvent& event) { s_log += event.text + std::to_string(event.whole) + " "; }
    void Close() { GetObject().SetActive(false); }
    void AfterRing() { s_log += "rang "; }
};
DESCRIBE(Door)
{
    OPERATIONS(OnOpened, Count, Tell, Close)
    AFTER("Ring", AfterRing)
}

// A screen for which nobody has written a template.
class Gate : public Component {
    COMPONENT(Gate, Component)
public:
    void OnClickOpen() { lock->SetTrigger("Unlock"); }
    void AfterUnlock() { wings->Play("Open"); }
    void AfterOpen() { GetObject().SetActive(false); }
    Ref<Animator> lock, wings;
    Ref<ClipPlayer> flag;
};
DESCRIBE(Gate)
{
    FIELDS(lock, wings, flag)
    BUTTONS(OnClickOpen)
    AFTER("Unlock", AfterUnlock)
    AFTER("Open", AfterOpen)
}

struct Tag : Component {
    COMPONENT(Tag, Component)
public:
    float strength = 1;
};
DESCRIBE(Tag) { FIELDS(strength) }

class Teller : public StateBehaviour {
    COMPONENT(Teller, StateBehaviour)
public:
    void OnStateEnter(Animator&, const StateInfo& state, int layer) override { Note("+", state, layer); }
    void OnStateExit(Animator& animator, const StateInfo& state, int layer) override
    {
        Note("-", state, layer);
        if (switchesOff) animator.GetObject().SetActive(false);
    }
    void OnStateUpdate(Animator&, const StateInfo&, int) override { updates++; }
    void Note(const char* what, const StateInfo& state, int layer)
    {
        s_log += what + std::string(state.name) + std::to_string(layer) + " ";
    }
    bool switchesOff = false;
    int updates = 0;
};
DESCRIBE(Teller) { FIELDS(switchesOff) }

struct AnimatorTest : EngineTest {
    SceneObject& object = SceneObject::Make("Door");
    Animator& animator = object.AddComponent<Animator>();

    AnimatorTest()
    {
        s_log.clear();
        object.AddComponent<Door>();
    }
    ~AnimatorTest() override { DestroyNow(&object); }

    void Use(std::string_view json)
    {
        auto controller = New<AnimatorController>();
        FieldReader("test", nullptr).ReadFields(AnimatorController::TheClass(), controller.get(), Json::Parse(json));
        animator.SetController(controller);
    }
    std::string TakeLog() { return std::exchange(s_log, ""); }
};
}

TEST_F(AnimatorTest, TriggersLeadFromStateToState)
{
    Use(R"({"parameters": {"Open": "trigger", "Locked": false, "Speed": 1.0, "Count": 3, "Speed2": 2},
        "layers": [{"states": [
            {"name": "Idle", "behaviours": [{"class": "Teller"}], "next": [{"to": "Open", "conditions": ["Open", "!Locked", "Count > 2"]}]},
            {"name": "Open", "behaviours": [{"class": "Teller"}], "next": [{"to": "Idle", "after": 1}],
             "clip": {"name": "DoorOpen", "length": 0.1, "events": [
                 {"time": 0, "operation": "Count", "whole": 7}, {"time": 0.1, "operation": "OnOpened"},
                 {"time": 0.05, "operation": "Tell", "text": "half", "whole": 2}, {"time": 0.05, "operation": "Unknown"}]}}]}]})");
    animator.SetTrigger("Open");
    animator.SetBool("Locked", true);
    animator.SetInt("Nothing", 5);
    EXPECT_EQ(animator.GetInt("Nothing"), 0);
    EXPECT_EQ(animator.GetInt("Count"), 3);
    EXPECT_EQ(animator.GetFloat("Count"), 0);
    EXPECT_EQ(animator.GetStateName(), "Idle");
    EXPECT_FLOAT_EQ(animator.GetClipLength("DoorOpen"), 0.1f);
    Frames(5);
    EXPECT_EQ(TakeLog(), "+Idle0 ");
    EXPECT_TRUE(animator.GetBool("Open")); // stays until it is used

    animator.SetBool("Locked", false);
    Frames(1);
    EXPECT_EQ(TakeLog(), "-Idle0 +Open0 ");
    EXPECT_FALSE(animator.GetBool("Open"));
    EXPECT_EQ(animator.GetStateName(), "Open");
    EXPECT_EQ(animator.GetPlayingClips()[0]->GetName(), "DoorOpen");
    Frames(3);
    EXPECT_NEAR(animator.GetNormalizedTime(), 0.5f, 0.01f);
    Frames(4);
    EXPECT_EQ(TakeLog(), "7 half2 opened -Open0 +Idle0 ");
}

TEST_F(AnimatorTest, ABehaviourMaySwitchOffItsOwnObject)
{
    Use(R"({"parameters": {"Go": "trigger"}, "layers": [{"states": [
        {"name": "A", "behaviours": [{"class": "Teller", "switchesOff": true}], "next": [{"to": "B", "conditions": ["Go"]}]},
        {"name": "B", "behaviours": [{"class": "Teller"}]}]}]})");
    Frames(1);
    animator.SetTrigger("Go");
    Frames(1);
    EXPECT_EQ(TakeLog(), "+A0 -A0 ");
    EXPECT_FALSE(animator.GetBool("Go"));
    Frames(10);
    object.SetActive(true);
    Frames(1);
    EXPECT_EQ(TakeLog(), "+B0 ");
}

TEST_F(AnimatorTest, ClipsPoseObjectsOverTheirRestPose)
{
    SceneObject& panel = SceneObject::Make("Panel", &object);
    panel.GetTransform().SetLocalPosition({5, 6, 7});
    SceneObject& bone = SceneObject::Make("Bone", &panel);
    SceneObject& label = SceneObject::MakeUI("Label", &object);
    auto& image = label.AddComponent<Image>();
    auto& tag = label.AddComponent<Tag>();
    Use(R"({"layers": [
        {"states": [
            {"name": "Idle"},
            {"name": "In", "clip": {"length": 1, "curves": [{"path": "Panel", "field": "position.x", "keys": [[0, 10], [1, 20]]},
                                                          {"path": "Nowhere", "field": "scale", "keys": [[0, 1]]},
                                                          {"path": "Label", "field": "alpha", "keys": [[0, 0], [1, 1]]},
                                                          {"path": "Label", "field": "Tag.strength", "keys": [[0, 2]]}]}}]},
        {"weight": 0, "states": [{"name": "Up", "clip": {"curves": [{"path": "Panel", "field": "position.y", "keys": [[0, 100]]}]}}]}]})");
    animator.SetBones(&panel.GetTransform());
    Frames(2);
    EXPECT_EQ(panel.GetTransform().GetLocalPosition(), Vector3(5, 6, 7));

    animator.Play("In", 0, 0.5f);
    EXPECT_EQ(animator.GetNormalizedTime(), 0.5f);
    animator.SetLayerWeight(1, 100);
    EXPECT_EQ(animator.GetLayerWeight(1), 100);
    Frames(1);
    EXPECT_EQ(panel.GetTransform().GetLocalPosition(), Vector3(15, 100, 7));
    EXPECT_EQ(image.GetColor(), Color(1, 1, 1, 0.5f));
    EXPECT_EQ(tag.strength, 2);
    animator.SetLayerWeight(1, 0.5f);
    Frames(30);
    EXPECT_NEAR(panel.GetTransform().GetLocalPosition().x, 20, 0.01f);
    EXPECT_EQ(panel.GetTransform().GetLocalPosition().y, 53);

    bone.GetTransform().SetLocalPosition({1, 2, 3}); // as corrections after the animation do; they must not pile up
    animator.Play("Idle");
    animator.SetLayerWeight(1, 0);
    Frames(1);
    EXPECT_EQ(panel.GetTransform().GetLocalPosition(), Vector3(5, 6, 7));
    EXPECT_EQ(bone.GetTransform().GetLocalPosition(), Vector3());
}

TEST_F(AnimatorTest, ADefaultControllerKnowsWhatItIsAskedFor)
{
    Ref<Teller> teller = animator.GetBehaviour<Teller>();
    animator.SetFloat("Whatever", 2.5f);
    EXPECT_EQ(animator.GetFloat("Whatever"), 2.5f);
    animator.SetTrigger("Ring");
    animator.SetTrigger("Answer");
    Frames(3);
    EXPECT_EQ(animator.GetStateName(), "Ring");
    Frames(30);
    EXPECT_EQ(animator.GetStateName(), "Idle");
    EXPECT_GT(animator.GetNormalizedTime(), 1); // flows wait for this, too
    EXPECT_EQ(TakeLog(), "+Ring0 -Ring0 rang +Answer0 -Answer0 ");

    SceneObject& child = SceneObject::Make("Bell", &object);
    auto& bell = child.AddComponent<Animator>();
    bell.Play("Ring");
    Frames(10);
    EXPECT_EQ(TakeLog(), "rang ");
}

TEST_F(AnimatorTest, ClipsAreReplacedForAllWhoShareTheController)
{
    Use(R"({"layers": [{"states": [{"name": "A", "clip": {"length": 1}}, {"name": "B", "clip": {"length": 2}}]}]})");
    auto& other = SceneObject::Make("Other", &object).AddComponent<Animator>();
    other.SetController(animator.GetController());
    auto copy = animator.GetController()->Copy();
    auto clips = animator.GetController()->GetReplacements();
    ASSERT_EQ(clips.size(), 2u);
    clips[0].replacement = New<AnimationClip>("Long", 5);
    animator.GetController()->SetReplacements(clips);
    EXPECT_EQ(other.GetClipLength("Long"), 5);
    EXPECT_EQ(copy->GetReplacements()[0].replacement, nullptr);
    clips[0].replacement = nullptr;
    animator.GetController()->SetReplacements(clips);
    EXPECT_EQ(other.GetClipLength("Long"), 0);
}

TEST_F(AnimatorTest, ReportsWhatAFileNamesAndNobodyHas)
{
    Use(R"({"layers": [{"states": [{"name": "A", "behaviours": [{"class": "Nobody"}], "next": [{"to": "B", "conditions": ["Go"]}]}]}]})");
    ExpectError("A to B: there is no such state [file]");
    ExpectError("A to B: there is no parameter Go [file]");
    ExpectError("there is no state behaviour Nobody");
    animator.GetController()->ReportMissing("file");
    Frames(2);
    EXPECT_TRUE(animator.IsInState("A"));
}

TEST_F(AnimatorTest, AClipPlayerPlaysByName)
{
    auto& player = object.AddComponent<ClipPlayer>();
    for (const char* json :
        {R"({"length": 0.1, "curves": [{"field": "scale", "keys": [[0, 1], [0.1, 3]]}], "events": [{"time": 0.1, "operation": "Close"}]})",
            R"({"length": 0.1, "loop": true})"}) {
        auto clip = New<AnimationClip>();
        FieldReader("test", nullptr).ReadFields(AnimationClip::TheClass(), clip.get(), Json::Parse(json));
        clip->SetName(clip->Loops() ? "Spin" : "Shut");
        player.Add(clip);
    }
    EXPECT_FALSE(player.Play("Jump"));
    EXPECT_TRUE(player.Play("Spin"));
    Frames(100);
    EXPECT_TRUE(player.IsPlaying("Spin"));

    ClipPlayer::Track* shut = player.Find("Shut");
    player.Stop();
    shut->enabled = true;
    shut->normalizedTime = 0.5f;
    player.Sample();
    EXPECT_EQ(object.GetTransform().GetLocalScale(), Vector3(2, 2, 2));
    player.Play("Shut");
    Frames(8);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(object.GetTransform().GetLocalScale(), Vector3(3, 3, 3));
    EXPECT_FALSE(object.IsActive());
}

TEST_F(AnimatorTest, AScreenWithoutATemplateGoesOnThroughItsAnimators)
{
    Ref<SceneObject> gate = Instantiate(Template::Load("Gate"));
    ASSERT_TRUE(gate && gate->GetComponent<Gate>()->flag);
    gate->GetComponent<Gate>()->OnClickOpen();
    Frames(10);
    EXPECT_TRUE(gate->IsActive());
    Frames(10);
    EXPECT_FALSE(gate->IsActive());
    DestroyNow(gate);
}

TEST_F(AnimatorTest, AnEventAtTheEndIsCalledOnceWhenAFrameEndsExactlyThere)
{
    Use(R"({"layers": [{"states": [{"name": "Open", "clip": {"length": 1, "events": [{"time": 1, "operation": "OnOpened"}]}}]}]})");
    Frames(1);
    animator.Play("Open", 0, 1 - Clock::GameDelta());
    Frames(5);
    EXPECT_EQ(TakeLog(), "opened ");
}
