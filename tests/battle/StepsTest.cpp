#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/BattleUtils.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"
#include "tests/battle/PlayStep.h"

// Shows steps, if it is told to: the numbers and texts that came with each, and when it has called back.
class Announcer : public Singleton<Announcer> {
    COMPONENT(Announcer, Singleton<Announcer>)
public:
    void ShowBanner(int kind, int gems, bool isCascade, Completion<> done)
    {
        heard = std::to_string(kind) + "/" + std::to_string(gems) + "/" + (isCascade ? "cascade" : "match");
        held = done;
    }
    std::string heard;
    Completion<> held;
};
DESCRIBE(Announcer) {}

TEST(BattleSteps, EveryStepHasItsRowAndAtMostOnePresenter)
{
    ASSERT_EQ(AllSteps().size(), All<Steps>().size());
    size_t row = 0;
    for (const Steps step : All<Steps>()) EXPECT_EQ(AllSteps()[row++].step, step) << NameOf(step);
    for (const Steps step : StepPresenters::BoundTwice()) ADD_FAILURE() << NameOf(step) << " has two presenters";
    EXPECT_EQ(FindStep(32042), nullptr);
}

TEST_F(EngineTest, APresenterGetsTheNumbersOfItsStep)
{
    const StepPresenter presenter(Steps::FillBoard, &Announcer::ShowBanner);
    using Result = StepPresenter::Result;
    EXPECT_EQ(presenter.Show({"1,2,1"}), Result::NotShown); // there is no announcer
    const Ref<Announcer> announcer = &SceneObject::Make("Announcer").AddComponent<Announcer>();
    int calls = 0;
    const Completion<> done = Callback<>([&] { ++calls; });
    EXPECT_EQ(presenter.Show({"1,2", done}), Result::NotShown); // a number is missing
    EXPECT_EQ(presenter.Show({"3,x,1", done}), Result::CallsBack);
    EXPECT_EQ(announcer->heard, "3/0/cascade");
    EXPECT_EQ(calls, 0);
    announcer->held();
    announcer->held();
    EXPECT_EQ(calls, 1);
}

TEST(BattleSteps, AStepOnItsWayHasANameAndAnIdOfItsOwn)
{
    PlayedStep step;
    step.SetStep(UserActions::UseAutoPlay);
    EXPECT_EQ(step.GetStepName(), "UserActions.UseAutoPlay");
    const std::string id = step.GetID();
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(step.GetID(), id);
    EXPECT_NE(step.RegenerateID(), id);
    step.SetStep(Steps::SetHP);
    EXPECT_EQ(step.GetStepName(), "UserActions.32012"); // the numbers of both overlap
    step.SetStep(ServerActions::Total);
    EXPECT_EQ(step.GetStepName(), "");
}

TEST(BattleSteps, DataOfAnyShapeCanBeRead)
{
    EXPECT_EQ(BattleUtils::ParseJsonAsList<int>("[3, 4]"), (List<int>{3, 4}));
    EXPECT_TRUE(BattleUtils::ParseJsonAsList<int>("no list").empty());
    EXPECT_EQ(BattleUtils::ParseJsonAsObject<BossModePlayerInfo>(R"({"SSID": "x", "MaxHP": 7})")->MaxHP, 7);
    EXPECT_TRUE(GemSelectionTypeEnumCheck::IsDefined("Random"));
    EXPECT_FALSE(GemSelectionTypeEnumCheck::IsDefined("All"));
}

// ---- The order of steps

class StepOrder : public EngineTest {
protected:
    StepOrder()
    {
        sequencer = &SceneObject::Make("Battle").AddComponent<BattleEventManager>();
        for (const Steps step : All<Steps>())
            if (step != Steps::StepDone)
                sequencer->AddListener<Steps>({{step, BusHandler([this](const BusMessage& message) {
                                                    const Ptr<PlayedStep> shown = message.data.Get<Ptr<PlayedStep>>();
                                                    steps.Set(shown->data, shown);
                                                    order += shown->data;
                                                })}});
        sequencer->AddListener<UserActions>(
            {{UserActions::FinishedProcessActions, BusHandler([this](const BusMessage&) { order += "."; })}});
    }

    struct Action {
        std::string steps; // a letter for each
        std::vector<int> exits;
    };
    void Send(const std::vector<Action>& actions, int type = int(UserActions::SwapGems), Steps step = Steps::Delay)
    {
        const auto frame = New<BattleActionData>();
        frame->set_type(type);
        for (const auto& [letters, exits] : actions) {
            BattleAction& action = *frame->add_battleaction();
            for (const char letter : letters) {
                BattleStep& one = *action.add_battlestep();
                one.set_step(letter == '?' ? 39999 : int(step));
                one.set_data(std::string(1, letter));
            }
            for (const int exit : exits) action.add_exit(exit);
        }
        sequencer->SendEventMessage(ServerActions::ReceiveMessage, frame);
        Frames(3);
    }
    void Answer(const std::string& letters)
    {
        for (const char letter : letters) sequencer->SendEventMessage(Steps::StepDone, steps[std::string(1, letter)]);
        Frames(3);
    }

    Ref<BattleEventManager> sequencer;
    Map<std::string, Ptr<PlayedStep>> steps;
    std::string order;
};

TEST_F(StepOrder, TheNextActionWaitsForTheExitsOfTheOneBefore)
{
    const struct {
        std::vector<Action> actions;
        std::string answers; // one after the other
        std::string order;
    } cases[] = {
        {{{"abc", {1}}, {"d", {0}}}, "abd", "abcd."},        // only b is waited for
        {{{"abc", {0, 2}}, {"d", {0}}}, "ab", "abc"},        // and here c, too
        {{{"ab", {}}, {"c", {0}}}, "b", "abc"},              // no exits: the first answer is enough
        {{{"a", {7, -1}}, {"b", {0}}}, "ab", "ab."},         // exits that are no steps
        {{{"a", {0}}, {"b", {0}}, {"c", {0}}}, "aaa", "ab"}, // late answers for an action that is over
        {{{"a", {0}}, {"", {}}, {"b", {0}}}, "a", "a."},     // an action without steps ends the frame
        {{{"?", {0}}, {"b", {0}}}, "b", "b."},               // a step from a later version
        {{}, "", "."},
    };
    for (const auto& c : cases) {
        order.clear();
        steps.clear();
        Send(c.actions);
        for (const char answer : c.answers) Answer(std::string(1, answer));
        EXPECT_EQ(order, c.order);
        for (const char rest : std::string("abcdabcd"))
            if (steps.Contains(std::string(1, rest))) Answer(std::string(1, rest)); // plays it to its end
        EXPECT_FALSE(sequencer->isProcessingActions) << order;
    }
}

TEST_F(StepOrder, DisplaysOfABossBattleHaveALaneOfTheirOwn)
{
    const int refresh = int(UserActions::UpdateBossBattleUI);
    Send({{"a", {0}}, {"b", {0}}});
    Send({{"c", {0}}});
    Send({{"x", {0}}, {"y", {0}}}, refresh, Steps::UpdateTeammateState);
    EXPECT_EQ(order, "ax");
    Answer("x");
    Answer("a");
    EXPECT_EQ(order, "axyb");
    Answer("by");
    EXPECT_EQ(order, "axyb.c");
    EXPECT_TRUE(sequencer->IsProcessingOrHasAnyActionsInQueue());
}

TEST_F(StepOrder, AStepThatNobodyAnswersHoldsTheMatchForAMinute)
{
    Send({{"a", {0}}, {"b", {0}}});
    Seconds(59);
    EXPECT_EQ(order, "a");
    Seconds(2);
    EXPECT_EQ(order, "ab");
    ExpectError("Nobody has told that step Delay 'a' was shown.");
}
