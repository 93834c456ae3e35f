#include "devtools/MPDebug.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "gacha/GachaPoolDataManager.h"
#include "items/RewardEntry.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerEffectDataHelper.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"

template <class T>
static T AnyOf(const List<T>& choices)
{
    return choices.empty() ? T() : choices[size_t(Random::Below(choices.Count()))];
}

// ---- Opponents

static List<Ptr<LKOpponentData>> MakeOpponents(int count)
{
    List<Ptr<LKOpponentData>> opponents;
    while (opponents.Count() < count) opponents.Add(MPDebug::GenerateLKOpponentsData());
    return opponents;
}
List<Ptr<LKOpponentData>> MPDebug::CreateDummyLKOpponents() { return MakeOpponents(3); }
List<Ptr<LKOpponentData>> MPDebug::CreateDummyBattleLogOpponents() { return MakeOpponents(20); }

static Ptr<LKOpponentItemInfo> InfoOf(std::string_view id, int level)
{
    const auto info = New<LKOpponentItemInfo>();
    info->ID = id;
    info->level = level;
    return info;
}

Ptr<LKOpponentData> MPDebug::GenerateLKOpponentsData()
{
    constexpr std::string_view kLetters = "abcdefghijklmnopqrstuvwxyz0123456789";
    constexpr int kLettersInName = 11, kSuperstars = 2, kMostElo = 20;
    const auto opponent = New<LKOpponentData>();
    for (int i = 0; i < kLettersInName; ++i) opponent->playerName += kLetters[size_t(Random::Below(int(kLetters.size())))];
    opponent->currentLeagueName = "Unranked";
    opponent->eloWinDelta = Random::Below(kMostElo);
    opponent->eloLoseDelta = Random::Below(kMostElo);
    for (int i = 0; i < kSuperstars; ++i) {
        const Ptr<WrestlerItem> wrestler = GetRandomWrestler();
        if (!wrestler) break;
        const auto entry = New<LKOpponentWrestlerData>();
        entry->ID = wrestler->Form->ID;
        entry->level = wrestler->Level();
        for (const Ptr<AbilityItem>& move : wrestler->AbilitySet)
            if (move) entry->cards.Add(InfoOf(move->GetID(), move->AbilityLevel()));
        for (const Ptr<BadgeItem>& badge : wrestler->BadgeSet)
            if (badge) entry->badges.Add(InfoOf(badge->Form->ID, badge->BadgeLevel));
        opponent->wrestlerData.Add(entry);
        opponent->talent += wrestler->Talent();
    }
    return opponent;
}

Ptr<WrestlerItem> MPDebug::GetRandomWrestler()
{
    const Ptr<WrestlerData> row = AnyOf(WrestlerDataManager::Instance().GetDatabase());
    if (!row) return nullptr;
    const auto wrestler = New<WrestlerItem>(row, 0);
    const List<Ptr<BadgeItem>> badges = GetRandomBadges();
    for (int i = 0; i < std::min(badges.Count(), wrestler->BadgeSet.Count()); ++i) wrestler->BadgeSet[size_t(i)] = badges[size_t(i)];
    wrestler->AbilitySet = GetRandomLoadout(*wrestler);
    return wrestler;
}

List<Ptr<BadgeItem>> MPDebug::GetRandomBadges()
{
    List<Ptr<BadgeItem>> badges;
    for (int left = 1 + Random::Below(4); left > 0; --left) {
        const Ptr<BadgeData> row = AnyOf(BadgeDataManager::Instance().GetDatabase());
        if (row) badges.Add(New<BadgeItem>(row->ID, Random::Below(std::max(1, row->MaxLevel))));
    }
    return badges;
}

List<Ptr<AbilityItem>> MPDebug::GetRandomLoadout(const WrestlerItem& wrestler)
{
    List<Ptr<AbilityItem>> choices = wrestler.InnateCards;
    choices.RemoveIf([&](const Ptr<AbilityItem>& move) { return !move || !wrestler.IsInnateCardUnlocked(*move); });
    List<Ptr<AbilityItem>> chosen;
    while (chosen.Count() < wrestler.Form->AbilitySlot() && !choices.empty()) {
        chosen.Add(AnyOf(choices));
        choices.Remove(chosen.back());
    }
    return chosen;
}

LKBattleReward MPDebug::GetDummyPVPBattleReward(bool win)
{
    const GameStateData& state = PlayerInfoScript::State();
    const int stars = state.lastMatchStarCount;
    LKBattleReward reward;
    if (!state.PVPOpponent) return reward;
    reward.eloDelta = win ? state.PVPOpponent->eloWinDelta * (stars - 2) : state.PVPOpponent->eloLoseDelta * (4 - stars);
    reward.opponentEloDelta = reward.eloDelta;
    return reward;
}

// ---- Line-ups as texts: lists of pairs, an id and its level

static Value MovesOf(const WrestlerItem& wrestler)
{
    ValueList pairs;
    for (const Ptr<AbilityItem>& move : wrestler.AbilitySet)
        if (move) pairs.insert(pairs.end(), {move->GetID(), move->AbilityLevel()});
    return pairs;
}
static Value BadgesOf(const WrestlerItem& wrestler)
{
    ValueList pairs;
    for (const Ptr<BadgeItem>& badge : wrestler.BadgeSet)
        if (badge && badge->Form) pairs.insert(pairs.end(), {badge->Form->ID, badge->BadgeLevel});
    return pairs;
}
static void AddTrainers(const Value& record, const WrestlerItem& wrestler)
{
    ValueList pairs;
    for (const Ptr<Trainer>& trainer : wrestler.Trainers)
        if (trainer) pairs.insert(pairs.end(), {trainer->wrestlerID(), trainer->talent()});
    if (!pairs.empty()) record.Set("trainers", pairs);
}

std::string MPDebug::SerializeBots(const List<Ptr<WrestlerItem>>& wrestlers)
{
    ValueList bots;
    for (const Ptr<WrestlerItem>& wrestler : wrestlers) {
        const Value bot = ValueMap{{"cards", MovesOf(*wrestler)}};
        if (UIManager::HasInstance()) {
            AddTrainers(bot, *wrestler);
            if (wrestler->EquipedSkinVisual) bot.Set("SkinVisualID", wrestler->EquipedSkinVisual->ID);
            if (!wrestler->acquiredSkinIDs.empty()) bot.Set("SkinBoostCount", wrestler->acquiredSkinIDs.Count());
        }
        bot.Set("StartStar", wrestler->StartedRarity);
        bot.Set("ID", wrestler->Form->ID);
        bot.Set("badges", BadgesOf(*wrestler));
        bot.Set("level", wrestler->Level());
        bots.push_back(bot);
    }
    return Json::Write(bots);
}

std::string MPDebug::R28_SerializeWrestler(const List<Ptr<WrestlerItem>>& wrestlers)
{
    ValueList bots;
    for (const Ptr<WrestlerItem>& wrestler : wrestlers) {
        const Value bot = ValueMap{{"moves", MovesOf(*wrestler)}, {"hp", wrestler->HP()}, {"talent", wrestler->Talent()}};
        if (UIManager::HasInstance()) {
            AddTrainers(bot, *wrestler);
            if (wrestler->EquipedSkinVisual) bot.Set("skin", wrestler->EquipedSkinVisual->ID);
        }
        bot.Set("start_star", wrestler->StartedRarity);
        bot.Set("ss_id", wrestler->Form->ID);
        bot.Set("badges", BadgesOf(*wrestler));
        bot.Set("level", wrestler->Level());
        bots.push_back(bot);
    }
    return Json::Write(bots);
}

// ---- Figures

int MPDebug::GetTotalCardTalent(const WrestlerItem& wrestler)
{
    int sum = 0;
    for (const Ptr<AbilityItem>& move : wrestler.AbilitySet)
        if (move) sum += move->TalentScoreAbility();
    return sum;
}
int MPDebug::GetTotalBadgeTalent(const WrestlerItem& wrestler)
{
    int sum = 0;
    for (const Ptr<BadgeItem>& badge : wrestler.BadgeSet)
        if (badge) sum += badge->TalentScoreBadge();
    return sum;
}
bool MPDebug::AllCardMaxed(const WrestlerItem& wrestler)
{
    return !wrestler.AbilitySet.Any([&](const Ptr<AbilityItem>& move) { return move && !move->IsAtMaxLevel(wrestler); });
}
bool MPDebug::AllBadgeMaxed(const WrestlerItem& wrestler)
{
    return !wrestler.BadgeSet.Any([](const Ptr<BadgeItem>& badge) { return badge && !badge->IsAtMaxLevel(); });
}
bool MPDebug::IsWrestlerMaxed(const WrestlerItem& wrestler) { return wrestler.Level() == wrestler.Form->MaxLevel(); }

// ---- Whom loot can bring

List<Ptr<WrestlerData>> MPDebug::GetAvailableWrestlerDataFromGachaPool()
{
    List<Ptr<WrestlerData>> available;
    for (const Ptr<GachaWeightTable>& pool : GachaPoolDataManager::Instance().GetDatabase())
        for (const Ptr<RewardEntry>& reward : pool->WeightEntries()) {
            const Ptr<WrestlerData> recruit = reward->GetRecruit();
            const Ptr<SSGroupData> group = recruit ? recruit->SSGroup() : nullptr;
            if (group && group->InventoryPortraitState() == SSGroupData::PortraitState::Grey && !available.Contains(recruit))
                available.Add(recruit);
        }
    return available;
}

static Ptr<WrestlerItem> AnyWith(List<Ptr<WrestlerData>> available, int rarity, WrestlerTier tier)
{
    available.RemoveIf([&](const Ptr<WrestlerData>& one) { return one->Rarity() != rarity || one->Tier() != tier; });
    const Ptr<WrestlerData> row = AnyOf(available);
    return row ? New<WrestlerItem>(row, 0) : nullptr;
}

Ptr<WrestlerItem> MPDebug::GetRandomWrestlerFromRarityAndTier(int rarity, WrestlerTier tier)
{
    return AnyWith(GetAvailableWrestlerDataFromGachaPool(), rarity, tier);
}

Ptr<WrestlerItem> MPDebug::FindWrestlerInRange(int talent)
{
    const List<Ptr<WrestlerData>> available = GetAvailableWrestlerDataFromGachaPool();
    List<Ptr<WrestlerItem>> candidates;
    for (int rarity = 1; rarity <= GetHighestRarity(); ++rarity)
        for (int tier = 0; tier < WrestlerDataManager::TIERS; ++tier) {
            const Ptr<WrestlerItem> one = AnyWith(available, rarity, WrestlerTier(tier));
            if (!one) continue;
            const auto raised = New<WrestlerItem>(one->Form, 0);
            raised->SetMaxTalentOnWrestler();
            if (one->Talent() < talent && talent < raised->Talent()) candidates.Add(one);
        }
    return AnyOf(candidates);
}

// ---- Belts and runes of those matches

std::string AIvsAISettings::WrestlerSetting::ParseBeltRuneEffectsToString(EffectSource source) const
{
    std::string text;
    for (const Ptr<WrestlerEffectDataHelper>& effect : beltRuneEffects)
        if (effect->source == source) text += (text.empty() ? "" : "|") + effect->ToString();
    return text;
}
void AIvsAISettings::WrestlerSetting::ParseStringToBeltRuneEffects(EffectSource source, const std::string& text)
{
    for (const std::string& part : Split(text, '|'))
        if (!part.empty()) beltRuneEffects.Add(New<WrestlerEffectDataHelper>(part, source));
}
