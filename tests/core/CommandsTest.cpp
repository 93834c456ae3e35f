#include "core/commands/ActionCommand.h"
#include "core/commands/AnimatorCommand_R44.h"
#include "core/commands/ConditionalCommand.h"
#include "core/commands/ParallelCommand.h"
#include "core/commands/RoutineCommand.h"
#include "core/commands/SerialCommand.h"
#include "core/commands/UITweenCommand.h"
#include "core/commands/WaitCommand.h"
#include "core/commands/WaitForEventCommand.h"
#include "core/MainThread.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "tests/support/TestRun.h"
#include "ui/tweens/TweenScale.h"
#include "ui/tweens/UITweenController.h"

using namespace Commands;

namespace {
Routine SayLater(std::string* said)
{
    co_await Seconds(1);
    *said += "end";
}

class CommandsTest : public EngineTest {
protected:
    CommandsTest() { SceneObject::Make("main").AddComponent<MainThread>(); }
    Ptr<Command> Say(const char* word)
    {
        return New<ActionCommand>([this, word] { said += word; });
    }
    void Start(const Ptr<Command>& command)
    {
        command->onComplete += [this](Ptr<Command>) { said += "."; };
        command->Start();
    }
    std::string said;
};
}

TEST_F(CommandsTest, GroupsRunInTheirWay)
{
    Start(New<ParallelCommand>(List<Ptr<Command>>{Say("a"), Say("b"), Say("c")}));
    EXPECT_EQ(said, "abc."); // all within Start
    said.clear();
    Start(New<SerialCommand>(
        List<Ptr<Command>>{Say("a"), New<WaitCommand>(1.0f), Say("b"), New<ConditionalCommand>([] { return false; }, Say("x"))}));
    Seconds(0.9);
    EXPECT_EQ(said, "a");
    Seconds(0.2);
    EXPECT_EQ(said, "ab.");
}

TEST_F(CommandsTest, CanBeSkippedAndStopped)
{
    Ptr<SerialCommand> serial = New<SerialCommand>(List<Ptr<Command>>{Say("a"), New<WaitCommand>(1.0f), Say("b")});
    Start(serial);
    serial->SkipToLastCommand();
    EXPECT_EQ(said, "ab.");
    said.clear();
    serial->Start(); // may run again
    serial->SkipToEnd();
    EXPECT_EQ(said, "aab.");
    said.clear();
    serial->Start();
    serial->Stop();
    serial->Start();
    Seconds(2);
    EXPECT_EQ(said, "a");

    said.clear();
    Ptr<RoutineCommand> routine = New<RoutineCommand>(Function<Routine>([this] { return SayLater(&said); }), [this] { said += "skipped"; });
    Start(routine);
    routine->SkipToEnd();
    Seconds(2);
    EXPECT_EQ(said, "skipped.");
}

TEST_F(CommandsTest, OneThatIsStoppedNeverCompletes)
{
    const Ptr<Command> routine = New<RoutineCommand>(Function<Routine>([this] { return SayLater(&said); }));
    const Ptr<Command> choice = New<ConditionalCommand>([] { return true; }, New<WaitCommand>(1.0f));
    Animator& animator = SceneObject::Make("banner").AddComponent<Animator>();
    const Ptr<Command> animation = New<AnimatorCommand_R44>(1.0f, AnimatorCommandConfig{.controller = animator, .stateName = "In"});
    for (const Ptr<Command>& command : {routine, choice, animation}) {
        Start(command);
        command->Stop();
    }
    Seconds(2);
    EXPECT_EQ(said, "");
    EXPECT_FALSE(animator.IsComponentEnabled());
}

TEST_F(CommandsTest, AStepIsHeardOfBeforeTheNextBegins)
{
    const Ptr<Command> first = Say("a");
    first->onComplete += [this](Ptr<Command>) { said += ","; };
    Start(New<SerialCommand>(List<Ptr<Command>>{first, Say("b")}));
    EXPECT_EQ(said, "a,b.");
}

TEST_F(CommandsTest, AChoiceThatWasStoppedCanStillBeSkipped)
{
    const Ptr<Command> choice = New<ConditionalCommand>([] { return true; }, New<WaitCommand>(1.0f));
    Start(choice);
    choice->Stop();
    choice->SkipToEnd();
    EXPECT_EQ(said, ".");
}

TEST_F(CommandsTest, AGroupThatNobodyHoldsRunsToItsEnd)
{
    Event<> bell;
    const auto forBell = New<WaitForEventCommand>(
        [&](const Callback<>& listener) { bell += listener; }, [&](const Callback<>& listener) { bell -= listener; });
    const AnimatorCommandConfig banner{.controller = SceneObject::Make("banner").AddComponent<Animator>(), .disableOnFinish = true};
    SceneObject& box = SceneObject::MakeUI("box");
    box.AddComponent<TweenScale>().target = box.GetRectTransform();
    UITweenController& tweens = box.AddComponent<UITweenController>();
    Start(New<SerialCommand>(List<Ptr<Command>>{forBell, New<UITweenCommand>(tweens), New<AnimatorCommand_R44>(banner),
        New<RoutineCommand>(Function<Routine>([this] { return SayLater(&said); })),
        New<GenericParallelCommand<WaitCommand>>(List<Ptr<WaitCommand>>{New<WaitCommand>(0.5f), New<WaitCommand>(1.0f)})}));
    Seconds(4);
    EXPECT_EQ(said, "");
    bell();
    Seconds(4);
    EXPECT_EQ(said, "end.");
    EXPECT_FALSE(bell.HasListeners());
    EXPECT_FALSE(banner.controller->GetObject().IsActive());
}

TEST_F(CommandsTest, AGroupThatNobodyHoldsGoesOnAfterAStepIsSkipped)
{
    const Ptr<Command> wait = New<WaitCommand>(5.0f);
    Start(New<SerialCommand>(List<Ptr<Command>>{wait, Say("a")}));
    wait->SkipToEnd();
    EXPECT_EQ(said, "a.");
}

TEST_F(CommandsTest, AGroupIsFreedWithWhatItWaitsFor)
{
    Weak<Command> group;
    {
        const Ptr<Command> inner = New<ParallelCommand>(List<Ptr<Command>>{New<WaitCommand>(5.0f)});
        const Ptr<Command> outer = New<SerialCommand>(List<Ptr<Command>>{inner, Say("late")});
        outer->Start();
        group = outer;
    }
    Seconds(1);
    EXPECT_TRUE(group.Lock());
    DestroyNow(&MainThread::Instance()->GetObject());
    EXPECT_FALSE(group.Lock());
}
