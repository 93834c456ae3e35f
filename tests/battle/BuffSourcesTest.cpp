/*
 * Checks which boosts reach each side of a battle and what they do to its numbers, whether they
 * come from event rows, flags, feuds, links, posters, runes or bosses. A test first swaps in table
 * rows with Rows and sets the mode flags in PlayerInfoScript::State(), and then calls Preview or
 * BeginBattle, which take in what was set before them. PreviewIDs gives the listed ids of one side
 * as text, in list order, so one expected string checks presence, absence and order. The later
 * tests go on to health and damage, where the exact total shows which buffs were added and which
 * were left out.
 */
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "battle/hud/Boost.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/EffectCondition_R41.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/RulesFixture.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/SceneObject.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FactionBossBoostData.h"
#include "factions/boss/FBLeaderboardManager_R55.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudTrophyData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/flags/FlagManager.h"
#include "items/posters/MomentPosterItem.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "superstars/model/WrestlerEffectDataHelper.h"

// Several tests share these rows. The hero belongs to SS_101 and the foe to SS_114, so the
// WrestlerGroupID decides on whose side an event row can appear. Rows without a group, such as
// weak or cup, are reached by id from a flag, trophy, slot or boss, and the event preview does not
// list them.
static const char* const kBoosts = R"([
    {"ID": "always", "Type": "Persistent", "WrestlerGroupID": "SS_101", "BuffType": "Gem_Dmg_Perc", "BoostResultType": "ColorDamage",
        "BoostResultValue1": "10", "BoostResultValue2": "Red", "dt": "Turn", "dn": 3},
    {"ID": "ofFoe", "Type": "Persistent", "WrestlerGroupID": "SS_114", "BuffType": "HP_Abs", "BoostResultValue1": "5"},
    {"ID": "versus", "Type": "Persistent", "EventAffected": "PVP", "WrestlerGroupID": "SS_101", "BuffType": "HP_Abs"},
    {"ID": "over", "Type": "TimeLimited", "BoostType": "week", "WrestlerGroupID": "SS_101", "BuffType": "HP_Abs",
        "StartTime": "2001-01-01T00:00:00", "EndTime": "2001-01-02T00:00:00"},
    {"ID": "once", "Type": "OneTime", "WrestlerGroupID": "SS_101", "BuffType": "HP_Abs", "BoostResultValue1": "30"},
    {"ID": "weak", "Type": "Persistent", "BuffType": "Move_Dmg_Perc", "BoostResultValue1": "10"},
    {"ID": "strong", "Type": "Persistent", "BuffType": "Move_Dmg_Perc", "BoostResultValue1": "15"},
    {"ID": "cup", "Type": "Trophy", "BuffType": "HP_Abs"},
    {"ID": "front", "Type": "FightCard", "BuffType": "HP_Abs"},
    {"ID": "score", "Type": "FightCard", "BoostResultType": "FFWarscoreIncreasePerc", "BoostResultValue1": "10"}])";

TEST_F(BattleRules, EventBoostsHelpTheirGroupOnEitherSide)
{
    Rows("BoostDataManager", kBoosts);
    Preview();
    // Of the four rows for SS_101 one is left: versus is for PVP, over ended in 2001, and once
    // does not count until the player holds it.
    EXPECT_EQ(PreviewIDs(PlayerType::User), "always");
    EXPECT_EQ(PreviewIDs(PlayerType::Opponent), "ofFoe");
    EXPECT_FALSE(boosts->GetPreviewBuffs(PlayerType::User, "SS_114"));
    const BuffData always = *boosts->GetPreviewBuffs(PlayerType::User, "SS_101")->front();
    // The row says 10 for a percent type, and the buff holds it as the fraction 0.1.
    EXPECT_FLOAT_EQ(always.Value, 0.1f);
    EXPECT_EQ(always.Gem, GemType::Red);
    EXPECT_EQ(always.durationLeftInBattle, 3);
    // A known type whose rows have run out gives an empty list, but a type without a row gives
    // null, so a caller has to test for null before reading the list.
    EXPECT_TRUE(BoostDataManager::Instance().CheckActiveLTBoost("week")->empty());
    EXPECT_FALSE(BoostDataManager::Instance().CheckActiveLTBoost("month"));

    // One that was saved knows only its id, and must outlive the next save.
    List<Ptr<BoostItem>>& held = PlayerInfoScript::Player().ActiveBoosts;
    held.Add(New<BoostItem>(BoostItem(BoostDataManager::Instance().GetData("once")).SaveToDict()));
    boosts->SaveOneTimeBoosts(held);
    PlayerInfoScript::State().IsPVP = true;
    Preview();
    EXPECT_EQ(PreviewIDs(PlayerType::User), "once always versus");
    // versus is HP_Abs too, but its row has no value, so the sum is the hero's own HP plus the 30
    // of once.
    EXPECT_EQ(boosts->GetWrestlerHealthBoost(*hero, true, false, false), hero->HP() + 30);
}

// Flags a and b carry boosts of one type, 10 and 15 percent, and the stronger is listed alone
// while its flag has time left. The state also holds entries that must be passed over: a flag and
// a slot named gone without a row, and bare numbers in place of objects.
TEST_F(BattleRules, OfEqualFlagsTheStrongestFlies)
{
    Rows("BoostDataManager", kBoosts);
    Rows("FlagDataManager", R"([{"ID": "a", "Level": 1, "Boost": ["weak", "unknown"], "ETy": "PVE"},
        {"ID": "b", "Level": 2, "Boost": ["strong"], "DTy": "Time", "DMinute": 5, "ETy": "PVE", "TimeDeductType": 1}])");
    Rows("FlagSlotDataManager", R"([{"ID": "p", "ETy": "PVE"}, {"ID": "t", "DTy": "Time", "ETy": "PVE"}])");
    // Read first, because the times written into flag b below count from this moment.
    const int64_t now = TFUtils::EpochTimeMillis();
    const Value state = Json::Parse(R"({"flags": {"a": {"Level": 1}, "b": {"Level": 1.5}, "gone": {"Level": 1}, "odd": 3},
        "slots": [{"slot_id": "t", "equip": "b"}, {"slot_id": "p", "equip": "a"}, {"slot_id": "gone", "equip": null}, 4]})");
    // The first pair is written out so that its type fixes the element type of the list; the
    // braced pairs convert to it. Flag b gets 3000 milliseconds, which the four seconds waited
    // below exceed.
    for (const auto& [key, time] : {std::pair("ETime", now + 100'000), {"EquipTime", now}, {"RemainTime", 3000}})
        state["flags"]["b"].Set(key, time);
    const auto flags = PlayerInfoScript::Resources().playerFlagManager = New<FlagManager>(state);

    Preview();
    EXPECT_EQ(PreviewIDs(PlayerType::User), "always strong");
    EXPECT_TRUE(boosts->p1_boosts.back()->isFlagBoost);
    // Both flag rows are for PVE, so the versus list is empty although both flags are in slots.
    EXPECT_TRUE(flags->GetUserFlagBoosts(FlagEffectType::VERSUS).empty());
    Seconds(4);
    Preview();
    EXPECT_EQ(PreviewIDs(PlayerType::User), "always weak") << "its time in the slot is used up";

    boosts->SetOpponentPreviewBuffR46({foe}, false, New<FlagManager>(flags->userFlags));
    EXPECT_EQ(PreviewIDs(PlayerType::Opponent), "ofFoe strong") << "foes of the campaign need neither slots nor time";
}

// The order of the list shows where a boost came from: cup from the alliance's trophy, front and
// score from the slot the hero fills, then the event rows always and versus, and last strong from
// the reward row top. The id unknown in the trophy and reward rows has no boost and is skipped.
TEST_F(BattleRules, AFeudBringsTrophySlotAndRankBoosts)
{
    Rows("BoostDataManager", kBoosts);
    Rows("FactionFeudTrophyDataManager", R"([{"TrophyID": "gold", "TrophyBoost": "cup;unknown"}])");
    Rows("FactionBossBoostDataManager", R"([{"ID": "top", "A0": ["strong", "unknown"]}])", "FactionBossBoost");
    // The first row covers three places and the second one place, so indices 0 to 2 belong to
    // first and index 3 to second. The blank after the semicolon in the second Bonus must not
    // become part of the id score.
    Rows("FightCardSlotTemplateDataManager", R"([{"SlotID": "first", "Slots": 3, "Bonus": "front", "Req": "group:Color_Red{2}"},
        {"SlotID": "second", "Slots": 1, "Bonus": "front; score"}])");
    SceneObject& managers = SceneObject::Make("managers");
    managers.AddComponent<FBLeaderboardManager_R55>().PopulateFactionFeudRewardBoost("top");
    managers.AddComponent<AllianceManager>().PlayerAlliance = New<AllianceData>();
    AllianceManager::Instance()->PlayerAlliance->FactionFeudTrophy = "gold";
    const Ref<FactionFeudManager> feuds = managers.AddComponent<FactionFeudManager>();
    feuds->curFactionFeud = New<FactionFeudData>();
    const auto& slots = feuds->curFactionFeud->slots = FightCardSlotTemplateDataManager::Instance().GetDatabase();
    const std::string player = PlayerInfoScript::Player().ID;
    // The null ahead of the member makes the search for the player step over empty entries.
    auto team = [](FactionFeudMember member) {
        return New<FactionFeudMatchup>(FactionFeudMatchup{.members = {nullptr, New<FactionFeudMember>(member)}});
    };
    // Three empty places put the hero at index 3, in the slot second with its two boosts. The foe
    // is at index 0, in first, and gets front alone. The rival has an ID of its own and carries
    // the player's in claimedID.
    feuds->curAllianceMatchup = team({.ID = player, .wrestlers = {nullptr, nullptr, nullptr, hero}});
    feuds->curOpponentMatchup = team({.ID = "rival", .claimedID = player, .wrestlers = {foe}});

    // The feud is fully set up here, yet without the mode flag no id is given.
    EXPECT_TRUE(BoostController::GetFeudBoostIDs(*hero, false).empty());
    PlayerInfoScript::State().IsFactionFeud = true;
    Preview(true);
    EXPECT_EQ(PreviewIDs(PlayerType::User), "cup front score always versus strong");
    EXPECT_EQ(PreviewIDs(PlayerType::Opponent), "front ofFoe");
    // Slots is 3, so there are three requirements, and {2} gives the red group to just the first
    // two. The hero is not in that group: index 1 refuses the hero and index 2 accepts.
    ASSERT_EQ(slots[0]->SlotReqs.Count(), 3);
    const BuffData score(BoostItem(BoostDataManager::Instance().GetData("score")));
    EXPECT_FALSE(score.IsActiveFor({.effect = BuffEffectType::None})) << "it would change numbers that no buff may change";
    EXPECT_FALSE(slots[0]->SlotReqs[1].DoesWrestlerMeetRequirements(*hero));
    EXPECT_TRUE(slots[0]->SlotReqs[2].DoesWrestlerMeetRequirements(*hero));
}

// UpdateLinkBonuses comes before Preview, because the preview lists what the controller has found.
// The pair gives TagTeam_Breakfast, the hero's class gives Color_Black, and the activated poster
// gives the two Boost_Moment entries. Outside PVP the link and Boost_MomentMoves fall away and the
// other two stay.
TEST_F(BattleRules, LinksClassesAndPostersAreListed)
{
    const Ptr<WrestlerItem> partner = Own("SS_1141B");
    const auto poster = New<MomentPosterItem>("Moment_Breakfast", 0, 1, 1, true, false);
    poster->Activated = true;
    PlayerInfoScript::Resources().MomentPosters = {poster};
    PlayerInfoScript::State().IsPVP = true;
    const Ref<LinkBonusController> links = SceneObject::Make("links").AddComponent<LinkBonusController>();
    foe = New<WrestlerItem>(
        WrestlerDataManager::Instance().Find([](const WrestlerData& row) { return row.GetWrestlerClass() == GemType::Green; }), 0);
    links->UpdateLinkBonuses({hero, partner}, {foe});
    Preview();
    EXPECT_EQ(PreviewIDs(PlayerType::User), "TagTeam_Breakfast Color_Black Boost_MomentGems Boost_MomentMoves");
    EXPECT_EQ(boosts->GetPreviewBuffs(PlayerType::User, "SS_101")->back()->momentPosterItem, poster);
    EXPECT_EQ(boosts->GetWrestlerDamageBoost(*hero, 100, 20, false, {.gem = GemType::Red}), 132) << "the advantage counts once";
    EXPECT_TRUE(links->GetLinkBoostWithWrestler(*hero, false));
    EXPECT_FALSE(links->GetLinkBoostWithWrestler(*foe, true));

    PlayerInfoScript::State().IsPVP = false;
    Preview();
    EXPECT_EQ(PreviewIDs(PlayerType::User), "Color_Black Boost_MomentGems") << "a single match knows no links";
    EXPECT_FALSE(links->GetLinkBoostWithWrestler(*hero, false));
}

// The hero stands on both sides, with SS_114 on one and SS_102 on the other, so the two links
// differ in their times. TagTeam_Over has no StartTime; its end alone rules it out.
TEST_F(BattleRules, ALinkWithATimeCountsOnlyThen)
{
    Rows("EraAndStableDataManager", R"([
        {"ID": "TagTeam_Now", "LinkCategory": "TagTeam", "BuffType": "Gem_Dmg_Perc", "StartTime": "2001-01-01", "EndTime": "2999-01-01"},
        {"ID": "TagTeam_Over", "LinkCategory": "TagTeam", "BuffType": "Gem_Dmg_Perc", "EndTime": "2002-01-01"}])",
        "EraAndStableGroup");
    Rows("WrestlerLinksDataManager", R"([{"ID": "1", "SS1": "SS_101", "SS2": "SS_114", "Link": "TagTeam_Now"},
        {"ID": "2", "SS1": "SS_101", "SS2": "SS_102", "Link": "TagTeam_Over"}])",
        "WrestlerLinks");
    PlayerInfoScript::State().IsPVP = true;
    const Ref<LinkBonusController> links = SceneObject::Make("links").AddComponent<LinkBonusController>();
    links->UpdateLinkBonuses({hero, Own("SS_1141B")}, {hero, Own("SS_1021B")});
    EXPECT_TRUE(links->ActiveLink(false));
    EXPECT_FALSE(links->ActiveLink(true));
}

TEST_F(BattleRules, RuneEffectsGrowAndRead)
{
    Rows("BuffRuneEffectDataManager_R39", "ID,Description,PMinVal1,PMaxVal1\nhp,{0} for {1}.,\"10,20\",\"40,100\"\n");
    Rows("NonBuffRuneEffectDataManager_R39", "ID,TriggerScript,Values,TalentBoost\nmore,MultiEntourageEquip,1,1\n");
    const Ptr<BuffRuneEffectData> hp = BuffRuneEffectDataManager_R39::Instance().GetData("hp");
    // The first argument picks an entry counted from 1, the second is the level. Entry 2 runs from
    // 20 to 100 in 14 steps, and 80 / 14 cut to 5 gives 20 + 8 * 5 = 60 at level 9 and 85 at level
    // 14. Level 15 gives the full 100, not 90. There is no third entry, so it reads as 0.
    for (const auto& [level, value] : {std::pair(1, 20), {9, 60}, {14, 85}, {15, 100}}) EXPECT_EQ(hp->PrimaryEffectValue(2, level), value);
    EXPECT_EQ(hp->PrimaryEffectValue(3, 1), 0);
    // A fraction before a percent sign is shown times 100 with two decimals, with or without a
    // blank between. {4} stays, because another placeholder was asked for.
    EXPECT_EQ(NonBuffRuneEffectData::ReplaceDescValue("{0}% and {4}", "{0}", "0.12345"), "12.34% and {4}");
    EXPECT_EQ(NonBuffRuneEffectData::ReplaceDescValue("{0} % und {4}", "{0}", "0.12345"), "12.34 % und {4}");
    EXPECT_EQ(BuffData(NonBuffRuneEffectDataManager_R39::Instance().GetData("more"), 3, "", "").Value, 1) << "places don't multiply";
}

TEST_F(BattleRules, ATriggeredEffectHoldsForItsTurns)
{
    // Added before BeginBattle, because the MaxHP checked right after it already includes them.
    // Unknown and the empty text must add nothing. Skill_Dizzy is the last one that counts, which
    // is why the lambda below can take it from the back of the list.
    for (const auto& [text, source] : {std::pair("Bonus_WideLeather", EffectSource::BeltBonus), {"Set_Padding:2.5", EffectSource::RuneSet},
             {"Effect_Gem:2:15", EffectSource::BuffRunePrimary}, {"Effect_Gem:0.01", EffectSource::BuffRuneSecondary},
             {"Skill_Dizzy", EffectSource::SkillRune}, {"Unknown:1", EffectSource::RuneSet}, {"", EffectSource::BeltBonus}})
        foe->effectsDataHelper.Add(New<WrestlerEffectDataHelper>(text, source));
    BeginBattle();
    EXPECT_EQ(opponent->MaxHP, foe->HP() + 300) << "the belt, and two whole sets";
    EXPECT_EQ(boosts->ApplyDamage(PlayerType::Opponent, 100, 0, {.gem = GemType::Red}), 121);

    auto dizzy = [&] { return boosts->GetCurrentBuffsInBattle(PlayerType::Opponent)->back(); };
    auto damage = [&] { return boosts->ApplyDamage(PlayerType::User, 100, 0, {.gem = GemType::Red}); };
    // Until it is triggered the effect shows its icon, but has -1 turns left and leaves the damage
    // at 100.
    EXPECT_TRUE(dizzy()->ShouldShowBoostIconBattle_R41());
    EXPECT_EQ(dizzy()->GetCurrentTurnLeft_R41(PlayerType::Opponent), -1);
    EXPECT_EQ(damage(), 100);
    EXPECT_FALSE(user->TriggerEffect("SKILL_RUNE_Skill_Dizzy_Effect_Dizzy"));
    ASSERT_TRUE(opponent->TriggerEffect("SKILL_RUNE_Skill_Dizzy_Effect_Dizzy"));
    EXPECT_EQ(opponent->StatsBuffBonus.GetDefPercent(GemType::Blue), 0.25f);

    boosts->CheckProcbaseOnBeginTurn(PlayerType::User, false); // not his own
    boosts->CheckProcbaseOnBeginTurn(PlayerType::Opponent, false);
    boosts->UpdateFightBoosts(); // the other side tags
    EXPECT_EQ(dizzy()->GetCurrentTurnLeft_R41(PlayerType::Opponent), 1);
    // The defence of 0.25 takes a quarter off, and it has lasted through the start of the
    // opponent's turn and a tag. The next start of the opponent's turn ends it.
    EXPECT_EQ(damage(), 75);
    boosts->CheckProcbaseOnBeginTurn(PlayerType::Opponent, true);
    EXPECT_EQ(damage(), 100);
    EXPECT_EQ(opponent->StatsBuffBonus.GetDefPercent(GemType::Blue), 0);
}

TEST_F(BattleRules, ABossBringsItsTurnsAndItsWeaknesses)
{
    Rows("BoostDataManager", kBoosts);
    Rows("PlayerBoostDataManager", R"([{"ID": "slow", "A0": "strong", "A1": "Snail"}])", "PlayerBoost");
    Rows("ScoutBoostDataManager", R"([{"ID": "spy", "A0": "weak", "A1": [0.05, 0.2]}])", "ScoutBoost");
    Rows("BossAbilityDataManager", R"([{"ID": "stomp"}])", "BossAbility");
    Rows("BossDataManager", R"([{"ID": "ogre", "A0": "SS_1143G", "A2": 90000, "A3": ["stomp", "roar", "nap"], "A4": [0, 1, -1, 2],
        "A5": [2, 3, 2], "A7": [0], "A8": ["slow", "unknown"]}])",
        "Boss");
    const auto boss = New<BossItem>(BossDataManager::Instance().GetData("ogre"));
    foe = boss->BaseWrestlerItem();
    PlayerInfoScript::State().IsFactionBoss = true;
    BeginBattle(boss);
    EXPECT_TRUE(user->BossAbilitySet.empty());
    EXPECT_EQ(opponent->HP(), 90000);
    ASSERT_EQ(opponent->BossAbilitySet.Count(), 3);
    // The last turn has no moves but still counts as a turn.
    for (const auto& [turn, moves] : {std::pair(0u, 2), {1, 1}, {2, 0}}) EXPECT_EQ(opponent->BossAbilitySet[turn].Count(), moves);
    EXPECT_TRUE(opponent->UniqueBossAbilitySet[0]->isEveryTurnAbility);
    // roar has no ability row, so its entry stays in the list without a Form.
    EXPECT_FALSE(opponent->UniqueBossAbilitySet[1]->Form);
    EXPECT_EQ(boosts->GetCurrentBuffsInBattle(PlayerType::User)->back()->Source, BuffSource::BossStrengthAndWeakness);
    // The milestone is an index into A1: 1 gives 0.2, while -1 and 2 lie outside the list and give
    // 0.
    for (const auto& [milestone, value] : {std::pair(-1, 0.0f), {1, 0.2f}, {2, 0.0f}})
        EXPECT_EQ(ScoutBoostItem("spy", milestone).buffData->Value, value);

    auto damage = [&] { return boosts->ApplyMoveDamage(PlayerType::User, 100, {}); };
    EXPECT_EQ(damage(), 115);
    boosts->AddBossBreakerBuff("7,0,Move_Dmg_Perc,20");
    boosts->AddBossBreakerBuff("7,0,Move_Dmg_Perc,30");
    // Both buffs have the id 7, so the second replaces the first: 100 + 15 + 30 is 145, where both
    // together would give 165.
    EXPECT_EQ(damage(), 145);
    // The text stands for the whole new list, so 7, which is missing from it, goes. Entry 8
    // counts, while the empty entry, the one with x for a number and nonsense are dropped, which
    // leaves 115 + 5.
    boosts->UpdateBoosBreakerBuff("8,0,Move_Dmg_Abs,5;;9,x,Move_Dmg_Abs,5;nonsense");
    EXPECT_EQ(damage(), 120);
}
