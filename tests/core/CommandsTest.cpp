#include "core/Commands.h"
#include "core/MainThread.h"
#include "engine/scene/SceneObject.h"
#include "support/TestRun.h"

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
    Start(New<SerialCommand>(List<Ptr<Command>>{Say("a"), New<WaitCommand>(1.0f), Say("b"), New<ConditionalCommand>([] { return false; }, Say("x"))}));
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
