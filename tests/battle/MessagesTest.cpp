/*
 * Checks what a battle tells the player: messages about boosts, icons of effects, a status display
 * and the change of turns. Show loads a prefab, a test queues messages or passes data in the form
 * the server sends, and then lets game time run before it reads labels and active groups. In the
 * lists of the panels, index 0 is the user's side and 1 the opponent's. Messages wait for each
 * other, so the seconds between the steps decide which one is on screen.
 */
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleBoostMessageTweener.h"
#include "battle/hud/BattleBoostTileScript.h"
#include "battle/hud/StatusDisplayController.h"
#include "battle/rules/AbilityState.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "superstars/model/AbilityItem.h"
#include "tests/battle/RulesFixture.h"
#include "tests/support/Picture.h"
#include "tests/support/SampleTables.h"
#include "ui/text/ZQXText.h"

class MessagesTest : public BattleRules {
protected:
    // m_texts is a member, so it is already built when this body begins the battle.
    MessagesTest() { BeginBattle(); }
    template <class T>
    Ref<T> Show(const char* name)
    {
        // The component must sit on the root of the prefab, since GetComponent is asked there and
        // not below.
        const Ref<T> shown = Instantiate(Template::Load(name))->GetComponent<T>();
        Frames(2);
        return shown;
    }

private:
    const SampleTexts m_texts;
};

TEST_F(MessagesTest, BoostsSpeakOneAfterTheOther)
{
    const Ref<BattleBoostMessageController_R50> messages = Show<BattleBoostMessageController_R50>("R50/UI_Battle_Boost_Message_R50");
    const Ref<BattleBoostMessageTweener> panels = messages->battleBoostMessageTweener;
    // Three messages for both sides share one queue. The checks fall at 0.5 seconds for the first,
    // 2.2 for the second and 4.2 for the third, and at 7.2 the third has gone.
    messages->QueueNormalMessage(0, "Shield up!", "120 less", 1);
    messages->QueueNormalMessage(1, "Turned around!", "", 1);
    panels->QueuReduction(/*isPlayer=*/true, 30, 50, /*isGemDam=*/true);
    Seconds(0.5);
    KeepPicture("messages-1-first");
    EXPECT_TRUE(panels->groupNormalMessage[0]->IsActive());
    EXPECT_FALSE(panels->groupNormalMessage[1]->IsActive());
    EXPECT_EQ(panels->textNormalMessage[0]->GetText(), "120 less");
    Seconds(1.7);
    // The second message is for the other side, and still it had to wait until the first was gone.
    EXPECT_FALSE(panels->groupNormalMessage[0]->IsActive());
    EXPECT_TRUE(panels->groupNormalMessage[1]->IsActive());
    Seconds(2);
    KeepPicture("messages-2-last");
    EXPECT_TRUE(panels->damReduceGroup[0]->IsActive());
    Seconds(3);
    EXPECT_FALSE(panels->damReduceGroup[0]->IsActive());
}

// What the server reports, and what players read of it. The side's row holds a cap of its damage and thorns.
TEST_F(MessagesTest, EveryMessageSaysWhatHasHappened)
{
    using Panels = BattleBoostMessageTweener;
    const Ref<BattleBoostMessageController_R50> messages = Show<BattleBoostMessageController_R50>("R50/UI_Battle_Boost_Message_R50");
    const Ref<Panels> panels = messages->battleBoostMessageTweener;
    // Values are fractions with ParamType Percent, so 0.3 is a cap of 30% and 0.25 are thorns of
    // 25%.
    const auto buff = [](BuffEffectType effect, float value) {
        const auto made = New<BuffData>();
        made->Effect = effect;
        made->ParamType = BuffParamType::Percent;
        made->buffTargetType = BuffTargetType::Both;
        made->Value = value;
        made->durationLeftInBattle = 3;
        return made;
    };
    BoostController::Buffs row;
    row.Set("cap", buff(BuffEffectType::DamageCaping, 0.3f));
    row.Set("thorns", buff(BuffEffectType::Thorns, 0.25f));
    BoostController::BuffsByGroup side;
    side.Set("SS_102", row);
    // Both sides get the same buffs, so a message finds its buff whichever side the data names.
    messages->SetBuffData_R50({side, side});

    using Messages = BattleBoostMessageController_R50;
    // Binds a message method and its data to a call without arguments, so that the table can hold
    // it beside the plain lambdas. The completion has to arrive within the call itself, before any
    // frame runs: the battle goes on while the message is still queued.
    const auto step = [&](void (Messages::*show)(const std::string&, Completion<>), const char* data) {
        return [=, &messages] {
            bool isDone = false;
            ((*messages).*show)(data, Completion<>([&] { isDone = true; }));
            EXPECT_TRUE(isDone) << "no step waits for its message";
        };
    };
    // A pointer to a member names the list of labels to read, so one loop can check them all. The
    // data starts with the side. In "1,25,10,100,15,60,2" the 25 stands against 100 + 60 = 160,
    // and the last number is the times left. In the capping data 100 of 120 is shown as such,
    // while 80 of 80 loses nothing and reads just "Move: 80". A -1 for the moves left gives an
    // empty label.
    const struct {
        std::function<void()> show;
        List<Ref<ZQXText>> Panels::* line;
        const char* text;
    } cases[] = {
        {step(&Messages::ShowGemDamageReductionStatus, "1,30,50"), &Panels::reduceText, "30 instead of 50"},
        {step(&Messages::ShowMoveDamageReductionStatusMessage, "1,70,90"), &Panels::reduceText, "70 instead of 90"},
        {step(&Messages::ShowDamageCappingStatusMessage, "1,2,100,120,80,80"), &Panels::damCappedTextGem, "Gems: 100 of 120"},
        {step(&Messages::ShowDamageCappingStatusMessage, "1,2,100,120,80,80"), &Panels::damCappedTextMove, "Move: 80"},
        {step(&Messages::ShowDamageCappingStatusMessage, "1,-1,100,120,80,80"), &Panels::damCappedMoveLeft, ""},
        {step(&Messages::ShowReflectDamageStatus, "1,25,10,100,15,60,2"), &Panels::reflectedDamageText, "25 instead of 160"},
        {step(&Messages::ShowReflectDamageStatus, "1,25,10,100,15,60,2"), &Panels::reflectedMoveLeft, "Times left: 2"},
        {step(&Messages::ShowShieldTriggeredMessage, "1,-40"), &Panels::textNormalMessage, "-40"},
        {[&] { panels->QueueKickoutDmg(false, 15); }, &Panels::kickoutDmgText, "Pinned damage: +15%"},
        {[&] { panels->QueueMPDeduct(false, {{GemType::Red, 3}, {GemType::Blue, 3}}); }, &Panels::mpReduceText, "All moves: 3 points less"},
    };
    for (const auto& c : cases) {
        c.show();
        Seconds(0.7);
        // c refers to an element of the array, so its distance from the start is the number of the
        // case.
        KeepPicture("messages-say-" + std::to_string(&c - cases));
        // Index 1, because the data begin with 1 and the direct calls pass false for the player.
        EXPECT_EQ(((*panels).*c.line)[1]->GetText(), c.text);
        // Lets the panel go before the next case; otherwise the next message would wait behind it
        // and the label would be read too early.
        Seconds(3.5);
    }
    EXPECT_FALSE(panels->reflectedGroup[1]->IsActive());
}

// At its beginning a battle tells what the other side's buffs take from a superstar.
TEST_F(MessagesTest, TheBeginningTellsWhatIsWeaker)
{
    using Panels = BattleBoostMessageTweener;
    Train(*foe, R"([{"ID": "any", "A": "SS_102", "C": 9, "E": "Thorns_Perc", "F": "Both", "G": 1}])");
    boosts->UpdateFightBoosts();
    // The buff is made the usual way, from a trained row, and then changed in place. The pointer
    // is shared with the boosts, so each case below needs only a new effect and value.
    const Ptr<BuffData> buff = boosts->GetCurrentBuffsInBattle(PlayerType::Opponent)->back();
    buff->affectClassGemType = foe->GetMainGemType();
    buff->ModGemType = GemModifier::Multiplier;
    buff->durationLeftInBattle = 2;
    const Ref<BattleBoostMessageController_R50> messages = Show<BattleBoostMessageController_R50>("R50/UI_Battle_Boost_Message_R50");
    // The buffs are the opponent's, but the user is the one they weaken, so the labels are read at
    // index 0. A value of 0.25 reads as -25%, and the turns in brackets are the 2 set above.
    const struct {
        BuffEffectType effect;
        float value;
        List<Ref<ZQXText>> Panels::* line;
        const char* text;
    } cases[] = {
        {BuffEffectType::ReduceModifiedGemStrength, 0.25f, &Panels::gemGenerateText, " gems: -25% (turns: 2)"},
        {BuffEffectType::ReduceSubmissionDuration, 1, &Panels::moveGenerateText, "Turns in holds: -1"},
        {BuffEffectType::IncMoveSCGTurn_Opp, 3, &Panels::moveGenerateText, "Ticking gems: +3 turns"},
    };
    for (const auto& c : cases) {
        buff->Effect = c.effect;
        // Both fields get the number, so a case holds whichever of them its effect reads.
        buff->Value = buff->Value3 = c.value;
        messages->ShowStartBattleMessage();
        Seconds(0.7);
        KeepPicture("messages-begin-" + std::to_string(&c - cases));
        // Only the end is compared, since the gem text begins with a colour that depends on the
        // foe.
        EXPECT_TRUE(((*messages->battleBoostMessageTweener).*c.line)[0]->GetText().ends_with(c.text))
            << ((*messages->battleBoostMessageTweener).*c.line)[0]->GetText();
        Seconds(3.5);
    }
}

TEST_F(MessagesTest, ATurnBeginsWithTheMovesThatCostMore)
{
    const Ref<BattleBoostMessageController_R50> messages = Show<BattleBoostMessageController_R50>("R50/UI_Battle_Boost_Message_R50");
    const Ref<BattleBoostMessageTweener> panels = messages->battleBoostMessageTweener;
    const std::string move(user->AbilitySet[0]->Item->GetID());
    bool isDone = false;
    // Keeps the queue busy, so that the message about the moves has to wait while the list is
    // still being filled.
    messages->QueueNormalMessage(0, "First", "", 1);
    messages->ChangeTurnBannerEvent("0", Completion<>([&] { isDone = true; }));
    EXPECT_TRUE(isDone);
    user->suppressionList.Make(move).Add({.turnsLeft = 2, .value = 4}); // what comes while the message waits is in it
    messages->UpdateSuppressionStatus(*user);
    EXPECT_TRUE(BattleBoostMessageController_R50::HaveSuppresion(*user));
    // Long enough for the first message to leave and the one about the moves to take its place.
    Seconds(2.5);
    EXPECT_TRUE(panels->suppressedGroup[0]->IsActive());
    EXPECT_TRUE(panels->suppressedTextListPlayer[0]->GetText().ends_with(": moves cost 4 more for 2 turns"))
        << panels->suppressedTextListPlayer[0]->GetText();
    // One move is suppressed, so the second line of the panel stays hidden.
    EXPECT_FALSE(panels->suppressedTextListPlayer[1]->GetObject().IsActive());
    // The panel has to be gone by itself first; then its absence at the end shows that nothing was
    // left to tell after the reset.
    Seconds(3);
    messages->ResetSuppresion(PlayerType::User);
    messages->ShowMoveSuprresion(PlayerType::User);
    Seconds(0.5);
    EXPECT_FALSE(panels->suppressedGroup[0]->IsActive());
}

TEST_F(MessagesTest, AnEffectHasAnIconWhileItLasts)
{
    const Ref<BattleBoostMessageController_R50> messages = Show<BattleBoostMessageController_R50>("R50/UI_Battle_Boost_Message_R50");
    BattleBoostMessageController_R50::BoostIcon icon = {
        .id = "storm", .side = PlayerType::Opponent, .turnLeft = 3, .iconName = "Shapes/Star", .desc = "Stormy", .forceInstantiate = true};
    messages->ShowBoostIcon_R41(icon);
    Seconds(0.3);
    KeepPicture("messages-3-icon");
    // The tile is found again by the icon's data, and the same reference is used to the end to see
    // it change and vanish.
    const Ref<BattleBoostTileScript> tile = messages->GetBoostTile_R41(icon);
    ASSERT_TRUE(tile);
    EXPECT_TRUE(tile->GetObject().IsActive());
    EXPECT_EQ(tile->turnLeftText->GetText(), "3");
    tile->UpdateTurnLeft("storm", BattleBoostTileScript::kNoEnd);
    EXPECT_EQ(tile->turnLeftText->GetText(), "∞");
    // No turns left hides the tile through the same call that showed it.
    icon.turnLeft = 0;
    messages->ShowBoostIcon_R41(icon);
    EXPECT_FALSE(tile->GetObject().IsActive());
}

TEST_F(MessagesTest, AStatusComesStaysAndGoes)
{
    const Ref<StatusDisplayController> display = Show<StatusDisplayController>("Prefabs/UI_Battle_StatusDisplay");
    bool isOver = false;
    // Unlike the boost messages, this one completes only after it has left the screen, so isOver
    // must still be false while the text can be read. The opponent's labels are those ending in
    // P2.
    display->ShowBleedStatusR50({.turnsLeft = 3}, PlayerType::Opponent, 2, /*isImmune=*/false, Completion<>([&] { isOver = true; }));
    Seconds(0.6);
    KeepPicture("messages-4-status");
    EXPECT_EQ(display->statusDescP2->GetText(), ZQXLocalization::Get("!!BATTLE_STATUS_BLEEDING"));
    EXPECT_EQ(display->turnsLeftP2->GetText(), "3 " + ZQXLocalization::Get("!!BATTLE_STATUS_TURNS"));
    EXPECT_FALSE(isOver);
    EXPECT_TRUE(Until([&] { return isOver; }, 3));
}

TEST_F(MessagesTest, ATurnBelongsToTheSideThatTheServerNames)
{
    List<int> heard;
    battle->SwitchTurnDoneCallback += Callback<int>([&](int side) { heard.Add(side); });
    // Side 1 comes twice in a row: the turn follows the number given and does not simply
    // alternate. Each row also holds both counts after its turn.
    const struct {
        int side, userTurns, opponentTurns;
    } turns[] = {{0, 1, 0}, {1, 1, 1}, {1, 1, 2}, {0, 2, 2}};
    for (const auto& turn : turns) {
        // A count rather than a flag, so that a completion called twice would be noticed.
        int calls = 0;
        battle->SwitchPlayerTurn_Rmk(turn.side, Completion<>([&] { ++calls; }));
        // Each switch raises one of the two counts by one, so their sum is the number of calls
        // that should have been heard: 1 + 2 = 3 after the third turn.
        EXPECT_TRUE(Until([&] { return heard.Count() == battle->playerTurnCount + battle->opponentTurnCount; }, 3));
        EXPECT_EQ(calls, 1);
        EXPECT_EQ(battle->currentPlayer, turn.side == 0 ? user : opponent);
        EXPECT_EQ(battle->playerTurnCount, turn.userTurns);
        EXPECT_EQ(battle->opponentTurnCount, turn.opponentTurns);
    }
    EXPECT_EQ(heard, (List<int>{0, 1, 1, 0}));
}
