/*
 * Checks that the battle display follows the state of the match. The fixture sets up one superstar
 * a side, instantiates the display from its prefab and fills it; a test then changes the players,
 * calls the display or plays a step of the server, lets time pass and reads the widgets. Side 0 is
 * the user and side 1 the opponent throughout. Where the rules themselves have to reach the
 * display, the test first hands it to the battle, since the fixture does not.
 */
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/AbilityHelp_R50.h"
#include "battle/hud/AbilityTrayScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/DamageIndicator.h"
#include "battle/hud/HeroPortraitScript.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/SuperstarFigures.h"
#include "battle/rules/AbilityState.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "tests/battle/PlayStep.h"
#include "tests/battle/RulesFixture.h"
#include "tests/support/Picture.h"

class HudTest : public BattleRules {
protected:
    HudTest()
    {
        PZGameUI_R50::guiDelta = 1 / 60.f; // no board measures it here
        BeginBattle();
        battle->AllPlayers = {user, opponent};
        // The index has to match the place in AllPlayers, where the opponent comes second; the
        // test with partners continues with 2 and 3.
        opponent->allPlayersIndex = 1;
        battle->UserPlayers = {user};
        battle->OpponentPlayers = {opponent};
        hud = Instantiate(Template::Load("Prefabs/Battle/Hud"))->GetComponent<BattleHudControllerUI_R50>();
        Frames(2);
        // Even indexes belong to the user's side and odd ones to the opponent's. Nobody has index
        // 2 or 3 yet, so the partners' portraits stay hidden.
        hud->PopulateHeroHUD({0, 2}, {1, 3});
        for (const PlayerType side : {PlayerType::User, PlayerType::Opponent}) hud->PopulateMoveTiles(side);
        Frames(2);
    }
    Ref<HeroPortraitScript> Portrait(int side) { return hud->GetHeroPortraintScript(side == 1); }

    Ref<BattleHudControllerUI_R50> hud;
};

TEST_F(HudTest, HealthDrainsAndTheLossStaysForAMoment)
{
    const Ref<HeroPortraitScript> portrait = Portrait(1);
    // Multiplying before dividing keeps this at two fifths in whole numbers; 2 / 5 on its own
    // would be 0. The tolerances below take up the rounding.
    opponent->SetHP(opponent->MaxHP * 2 / 5);
    hud->UpdateHealthBar(1, -1, -1, true, true);
    Seconds(0.4);
    KeepPicture("hud-1-hit");
    // Two bars lie over each other: the front one has almost dropped to the new health, while the
    // one for the damage has not begun to move.
    EXPECT_NEAR(portrait->HeroHPBar->GetFillAmount(), 0.4f, 0.1f);
    EXPECT_FLOAT_EQ(portrait->HeroHPBarDamage->GetFillAmount(), 1);
    Seconds(3);
    EXPECT_NEAR(portrait->HeroHPBar->GetFillAmount(), 0.4f, 0.01f);
    EXPECT_NEAR(portrait->HeroHPBarDamage->GetFillAmount(), 0.4f, 0.01f);
    // The other side must stay full, which shows that the update went to the side it was called
    // for.
    EXPECT_FLOAT_EQ(Portrait(0)->HeroHPBar->GetFillAmount(), 1);
}

TEST_F(HudTest, MetersFollowTheStepsOfTheServer)
{
    ASSERT_FALSE(user->AbilitySet.empty());
    const Ptr<AbilityState> move = user->AbilitySet[0];
    const std::string id(move->Item->Form->ID);
    const int full = move->GetLinkBasedCost();
    // The cases run on one move and build on each other. An unknown ID and the unreadable "x"
    // leave the 2 from before, "[]" leaves the 3 that the step before it set, and 999 stops at the
    // full cost.
    const struct {
        Steps step;
        std::string data;
        int filled;
    } cases[] = {{Steps::FillAbilityMeter, "0," + id + ",2,0,0", 2}, {Steps::FillAbilityMeter, "0," + id + ",2,1,0", 2},
        {Steps::FillAbilityMeter, "0,NOBODYS,2,0,0", 2}, {Steps::FillAbilityMeter, "x", 2},
        {Steps::RestoreAbilityMetter, "0," + id + ",1,0,0", 1}, {Steps::SetAbilityMP, "[[\"" + id + ",3\"],[]]", 3},
        {Steps::SetAbilityMP, "[]", 3}, {Steps::FillAbilityMeter, "0," + id + ",999,0,0", full}};
    for (const auto& c : cases) {
        PlayStep(*this, c.step, c.data);
        EXPECT_EQ(move->CostFilled, c.filled) << c.data;
    }
    Seconds(3);
    KeepPicture("hud-2-ready");
    const Ref<AbilityFillTileScript> tile = hud->GetAbilityTile(move);
    // Stops here if the move has no tile, as the next line dereferences it.
    ASSERT_TRUE(tile);
    EXPECT_FLOAT_EQ(tile->FillBar->GetFillAmount(), 1);
}

TEST_F(HudTest, OfPartnersWhoKnowTheSameMoveTheOneInTheRingUsesIt)
{
    // The partner is made from the same hero, so both know the same moves. Reversed slots and
    // first place in UserPlayers mean that choosing by slot or by list order would empty the wrong
    // meter.
    const Ptr<PlayerState> partner = PlayerState::Create(PlayerType::User, 2, false);
    partner->Init(PlayerType::User, hero, nullptr);
    std::ranges::reverse(partner->AbilitySet); // it has its moves in other slots
    battle->UserPlayers = {partner, user};
    battle->currentPlayer = user;
    // Two moves are needed: one to be emptied and one to show that its neighbour keeps its points.
    ASSERT_GE(user->AbilitySet.Count(), 2);
    // The same 99 in each meter makes any change visible, so the checks below can tell exactly
    // which one was emptied.
    for (const Ptr<PlayerState>& one : {partner, user})
        for (const Ptr<AbilityState>& move : one->AbilitySet) move->CostFilled = 99;
    hud->UpdateAbilityFillTileImage(PlayerType::User);
    // The step gives only the side and the move's ID, so the current player has to decide whose
    // meter is meant.
    PlayStep(*this, Steps::ClearAbilityMeter, "0," + std::string(user->AbilitySet[0]->Item->Form->ID));
    EXPECT_LT(user->AbilitySet[0]->CostFilled, 99);
    EXPECT_EQ(user->AbilitySet[1]->CostFilled, 99);
    for (const Ptr<AbilityState>& move : partner->AbilitySet) EXPECT_EQ(move->CostFilled, 99);
}

// A tap on a face tells about that superstar, not about the one who fights for that side.
TEST_F(HudTest, WhoWaitsInTheCornerHasNumbersOfHisOwn)
{
    const Ptr<PlayerState> partner = PlayerState::Create(PlayerType::User, 1, false);
    // Made from the opponent's form, so that his figures come from another superstar than the
    // user's.
    partner->Init(PlayerType::User, New<WrestlerItem>(foe->Form, 0), nullptr);
    battle->UserPlayers.Add(partner);
    battle->AllPlayers.Add(partner);
    partner->SetHP(7);
    for (const Ptr<PlayerState>& one : {user, partner}) {
        SuperstarFigures figures(one->Wrestler, /*isOpponent=*/false);
        // The figures are completed before they are read.
        figures.Finish();
        EXPECT_EQ(figures.ReadHealth().now, one->HP());
        // The damage shown may differ from the stat by 35 percent plus 1: for a stat of 100 that
        // allows 64 to 136. The 1 keeps some room when the stat is very small.
        for (const GemType color : SuperstarFigures::kColors)
            EXPECT_NEAR(float(figures.damage[color]), one->GetStatForGemType(color), one->GetStatForGemType(color) * 0.35f + 1)
                << int(color);
    }
}

TEST_F(HudTest, TheTrayIsThatOfWhoeverPlays)
{
    for (int turn = 0; turn < 4; ++turn) {
        if (turn % 2 == 0) hud->ShowOpponentTurnTween(nullptr);
        else hud->ShowPlayerTurnTween(nullptr);
        Seconds(1);
        // The tray of the side to play rests at x = 0. On turn 0 the opponent plays, so side 1
        // must be there and side 0 must not; on turn 1 it is the reverse. Four turns bring each
        // tray in twice.
        for (int side = 0; side < 2; ++side)
            EXPECT_EQ(hud->AbilityTrays[size_t(side)]->GetTransform().GetLocalPosition().x == 0, side != turn % 2) << turn << " " << side;
    }
}

TEST_F(HudTest, PartnersShowOnlyInMatchesThatHaveThem)
{
    EXPECT_FALSE(hud->HeroPortraits[2]->GetObject().IsActive());
    const Ptr<PlayerState> partner = PlayerState::Create(PlayerType::User, 2, false),
                           other = PlayerState::Create(PlayerType::Opponent, 3, false);
    partner->Init(PlayerType::User, foe, nullptr);
    other->Init(PlayerType::Opponent, hero, nullptr);
    partner->allPlayersIndex = 2;
    other->allPlayersIndex = 3;
    battle->AllPlayers = {user, opponent, partner, other};
    battle->UserPlayers = {user, partner};
    battle->OpponentPlayers = {opponent, other};
    // The display is filled again, because the fixture did so when there were only two players.
    hud->PopulateHeroHUD({0, 2}, {1, 3});
    Seconds(1);
    KeepPicture("hud-6-partners");
    EXPECT_TRUE(hud->HeroPortraits[2]->GetObject().IsActive());
    EXPECT_EQ(hud->HeroPortraits[2]->mPlayer, partner);

    // SwitchPlayers works on the battle, so the battle needs the meter and the display before it
    // is called.
    battle->pinMeter = hud->pinMeter;
    battle->battleHudController = hud;
    hud->pinMeter->Init();
    // An unusual health, set before the switch, so that the "7" on the label can only come from
    // the partner who steps in.
    partner->SetHP(7);
    battle->SwitchPlayers();
    EXPECT_EQ(hud->HeroPortraits[0]->mPlayer, partner);
    EXPECT_EQ(hud->pinMeter->hpLabels[0]->GetText(), "7");
}

TEST_F(HudTest, HelpCountsTheTargetsOfAMove)
{
    const Ref<PZGameGridCellUI_R50> gem = AddGem(GemType::Red), other = AddGem(GemType::Blue);
    PZGameBoardUI_R50::Instance()->gridWidth = PZGameBoardUI_R50::Instance()->gridHeight = 8;
    // The help panel is reached through Instance, which the test expects to answer once this
    // loader exists.
    SceneObject::Make("loader").AddComponent<AbilityHelpLoader>();
    const Ref<AbilityHelp_R50> help = AbilityHelp_R50::Instance();
    ASSERT_TRUE(help);
    Frames(2);
    int confirmed = 0;
    // The 2 is the number of gems to choose. The callback counts its calls, so a confirmation that
    // fires twice would be noticed.
    help->Show("Jaw Jab", "Choose two gems. They become red.", 2, [&] { ++confirmed; }, false, false, false);
    help->AddSelectedGridCell(gem, true, -1, false);
    Seconds(1);
    KeepPicture("hud-4-help");
    help->AddSelectedGridCell(gem, true, -1, false); // chosen already
    EXPECT_EQ(help->selectedCount, 1);
    help->AddSelectedGridCell(other, true, -1, false);
    EXPECT_EQ(help->selectedCount, 2);
    help->OnConfirmClicked();
    EXPECT_EQ(confirmed, 1);
    // Confirming also empties the selection, so the next move starts without the old gems.
    EXPECT_TRUE(help->SelectedGridCells().empty());
    help->Hide();
    Seconds(0.5);
    help->SetGemInfoTitle("Bomb");
    help->SetGemInfoDesc("Takes the gems around it along.");
    help->ShowGemInfo(true);
    help->ShowClearButton(false);
    Seconds(1);
    KeepPicture("hud-5-gem");
}

TEST_F(HudTest, WhatAGemDoesIsReadUntilTheTurnChanges)
{
    SceneObject::Make("loader").AddComponent<AbilityHelpLoader>();
    hud->ShowGemInfo(AddGem(GemType::Red));
    Frames(2);
    ASSERT_TRUE(hud->GemInfoOpen());
    // The test never closes the panel itself; the change of turn has to do it.
    LKGame_R50::Instance()->SwitchPlayerTurn_Rmk(int(PlayerType::Opponent), nullptr);
    EXPECT_FALSE(hud->GemInfoOpen()) << "with Auto nobody else closes it";
}

TEST_F(HudTest, NumbersRiseOverWhoeverIsHitOrHealed)
{
    hud->ShowDamageText(240, 1, true);
    hud->ShowHealText(30, 0);
    // Each number is looked for below the parent of its own side, so a number over the wrong
    // superstar is not found.
    const Ref<DamageIndicator> damage = hud->WrestlerDamageIndicatorParents[1]->GetComponentBelow<DamageIndicator>();
    const Ref<DamageIndicator> healing = hud->WrestlerDamageIndicatorParents[0]->GetComponentBelow<DamageIndicator>();
    ASSERT_TRUE(damage && healing);
    EXPECT_EQ(damage->damageLabel->GetText(), "240");
    EXPECT_EQ(healing->damageLabel->GetText(), "30");
    Seconds(0.3);
    KeepPicture("hud-3-numbers");
    Seconds(2);
    // A Ref becomes false once its object is gone. Holding these two does not keep the numbers
    // alive, and their texts have to be read before.
    EXPECT_FALSE(damage);
    EXPECT_FALSE(healing);
}

TEST_F(HudTest, ABlowLandsInShares)
{
    battle->battleHudController = hud;
    // The shares are percentages of the total, limited by what remains. Of 400, the first three
    // take 50, 2 and 320, which leaves 28; the next 50 percent would be 200 but gets those 28, and
    // the last gets 0.
    battle->totalDamage_R50 = battle->damageRemaining_R50 = 400;
    const struct {
        float percent;
        int damage;
    } cases[] = {{12.5f, 50}, {0.5f, 2}, {80, 320}, {50, 28}, {10, 0}};
    for (const auto& c : cases) EXPECT_EQ(battle->OnAttackAnimationEvent(opponent, c.percent), c.damage) << c.percent;
}

TEST_F(HudTest, TurnsTagsAndCountsNeedNoStepOfTheServer)
{
    battle->battleHudController = hud;
    // The battle also needs a puzzle, because the state of the turn depends on it.
    battle->pzGame = &SceneObject::Make("puzzle").AddComponent<PZGameUI_R50>();
    battle->SetPlayerTurn(PlayerType::User);
    // Giving the turn to the user only makes the state idle; it becomes P1Turn after the puzzle
    // has gone to Play and frames have passed.
    EXPECT_EQ(battle->mGameState, GameState::IdleP1Turn);
    battle->pzGame->SetPuzzleState(PuzzleState::Play);
    Frames(2);
    EXPECT_EQ(battle->mGameState, GameState::P1Turn);

    const Ptr<PlayerState> partner = PlayerState::Create(PlayerType::Opponent, 2, false);
    partner->Init(PlayerType::Opponent, hero, nullptr);
    battle->AllPlayers.Add(partner);
    battle->OpponentPlayers = {opponent, partner};
    battle->OnPlayerForceTag();
    // Players[1] is whoever fights for the opponent's side, so after the forced tag it has to be
    // the partner.
    EXPECT_EQ(battle->Players[1], partner);
    PlayStep(*this, Steps::CheckMiscGenderTagAnimation, "0,SwitchTag,1,0,0,0,1"); // not simply the next one
    EXPECT_EQ(battle->Players[1], partner);

    partner->pinned = true;
    partner->pinnedCounter = 3;
    // Takes the count of the pinned partner from 3 to 0 within the 4.5 seconds that follow, with
    // no step from the server.
    battle->SetP1PinWinCountdown();
    Seconds(4.5);
    EXPECT_EQ(partner->pinnedCounter, 0);
    bool isShown = false;
    // The routine reports its end through the callback, and with nothing to wait for it must do so
    // within two frames.
    battle->StartRoutine(battle->UpdateStatusDisplayRoutine([&] { isShown = true; }));
    Frames(2);
    EXPECT_TRUE(isShown);
}

TEST_F(HudTest, APinCountsDownAndTheRefereeShowsWhoBreaksFree)
{
    battle->currentPlayer = user;
    battle->StartPinEvent_R50(0, 12);
    hud->ShowPinnedIcon();
    Seconds(0.5);
    EXPECT_EQ(hud->pinnedDamageLeft->GetText(), "12");
    // The second field is the damage still needed, which replaces the 12 on the label.
    PlayStep(*this, Steps::PinPinning, "0,5,12");
    EXPECT_EQ(hud->pinnedDamageLeft->GetText(), "5");
    EXPECT_FALSE(hud->refereeKickoutImage->GetObject().IsActive());
    // Set before the kickout is played, since the count decides which picture of the referee is
    // shown.
    user->pinnedCounter = 0;
    PlayStep(*this, Steps::ShowKickOut);
    PlayStep(*this, Steps::PinKickout, "0,0");
    EXPECT_EQ(hud->refereeKickoutImage->GetSprite(), hud->refereeKickoutSprite2); // on the last count
    EXPECT_TRUE(hud->refereeKickoutImage->GetObject().IsActive());
    Seconds(2);
    EXPECT_FALSE(hud->refereeKickoutImage->GetObject().IsActive());
    EXPECT_FALSE(hud->mIsShowPinnedIcon);
}

// "full,left,gem,broken by gems?,turns,shown?,id"
TEST_F(HudTest, ABossesShieldOutlivesTheOneThatStillBreaks)
{
    // Asks for the section's own active flag, whatever its parents are.
    const auto isShown = [&] { return hud->bossShieldProgressBarSection->IsActiveItself(); };
    hud->SetBossShield("80,80,4,0,2,1,cushions");
    Seconds(2);
    EXPECT_TRUE(isShown());
    // Nothing is left of the first shield, so it breaks. The second arrives a second later, and
    // the end of the first must not hide it.
    hud->SubStep_SetBossShield("80,0,4,0,2,1,cushions");
    Seconds(1);
    hud->SetBossShield("40,30,4,1,501,1,buttons");
    Seconds(3);
    EXPECT_TRUE(isShown());
    // The bar shows what is left of the full shield: 30 / 40 = 0.75.
    EXPECT_FLOAT_EQ(hud->BossShieldFGImage->GetFillAmount(), 0.75f);
    // Text that cannot be read as a shield takes the display away.
    hud->SetBossShield("x");
    Seconds(3);
    EXPECT_FALSE(isShown());
}
