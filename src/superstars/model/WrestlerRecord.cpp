#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "factions/boss/BossBreakerItem.h"
#include "items/EquipmentReports.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include <cmath>

// Superstars on the wire: full records of owned ones, updates of some keys, and what a battle is told.

namespace {

constexpr std::string_view kOrigin = "a superstar's record";

std::string ShortID(std::string_view id) { return WrestlerMappingLTSDataManager::Instance().GetShortKey(id); }

// What cannot be read is reported and skipped, so that the other keys are still read.
template <class F>
void Read(const Value& record, std::string_view key, F apply)
{
    if (const Value* value = record.Find(key)) Guarded(kOrigin, [&] { apply(*value); });
}
template <class T, class F>
void ReadList(const Value& record, std::string_view key, List<T>& places, F make)
{
    const Value* list = record.Find(key);
    if (!list || list->IsNull()) return;
    if (!list->IsList()) return LogWarning("A superstar's " + std::string(key) + " is no list");
    if (list->size() > places.size()) LogWarning("More " + std::string(key) + " than a superstar has places");
    for (size_t i = 0; i < places.size() && i < list->size(); ++i) Guarded(kOrigin, [&] { places[i] = make((*list)[int(i)]); });
}
std::string ReadText(const Value& value) { return value.To<std::string>(); }

WrestlerTier ReadTier(const Value& value)
{
    const std::optional<WrestlerTier> tier = Parse<WrestlerTier>(ReadText(value));
    if (!tier) LogWarning("A superstar of an unknown tier: " + ReadText(value));
    return tier.value_or(WrestlerTier::Bronze);
}

// A star count that no superstar can have would take away all growth; then it counts as not evolved.
int ReadStartedRarity(const Value& record, const WrestlerData& row)
{
    const int rarity = TFUtils::LoadInt(record, "StartedRarity", 1);
    if (rarity >= 0 && rarity <= EvoParams::MAX_RARITY) return rarity;
    LogWarning("A superstar that started with an unknown number of stars: " + std::to_string(rarity));
    return row.Rarity();
}

Ptr<AbilityItem> ReadMove(const Value& value, bool passive, int rarity)
{
    if (!value.IsMap() || value.size() == 0) return nullptr;
    const Ptr<AbilityItem> move = AbilityItem::FromRecord(value, passive);
    move->ConvertTotalTPToLevelAndTP(rarity);
    return move;
}
Value WriteMove(AbilityItem& move, int rarity)
{
    move.ConvertLevelAndTPToTotalTP(rarity);
    Value record = ValueMap();
    move.SaveToDict(record);
    return record;
}

} // namespace

void WrestlerItem::Deserialize(const Value& record)
{
    const std::string id = record.IsMap() ? TFUtils::LoadString(record, "ID", "", true) : std::string();
    StartWith(WrestlerDataManager::Instance().GetData(id));
    if (!Form) {
        LogError("A superstar that no table knows: " + id);
        return;
    }
    UniqueId = TFUtils::LoadInt(record, "UniqueID", 0);
    CurrentHP = TFUtils::LoadInt(record, "CurrentHP", 0);
    HPUpdatedTime = TFUtils::LoadUint(record, "HPUpdatedTime", 0);
    HPInjuredTime = TFUtils::LoadUint(record, "HPInjuredTime", 0);
    Xp = TFUtils::LoadLong(record, "Xp", 0);
    SS_TP_Pool = TFUtils::LoadInt(record, "SS_TP_Pool", 0);
    StartedRarity = ReadStartedRarity(record, *Form);
    StartedTier = WrestlerTier::Bronze;
    Read(record, "StartedTier", [&](const Value& tier) { StartedTier = ReadTier(tier); });
    Favorite = TFUtils::LoadBool(record, "Favorite", false);
    InFightCard = TFUtils::LoadBool(record, "InFightCard", false);
    ReadMoves(record);
    ReadList(record, "BadgeLoadout", BadgeLoadout, [](const Value& badge) { return badge.To<int>(); });
    ReadEntourage(record);
    ReadSkins(record);
    TalentBoost = TFUtils::LoadInt(record, "TalentBoost", 0);
    Guarded("a superstar's boss breakers", [&] { PopulateBossBreakerSet(record); });
    Read(record, "mp", [&](const Value& posters) {
        if (!posters.IsMap()) return;
        MomentPosterBoostItems = MomentPosterItem::GetOpponentBoosts(posters, MomentPosterGameMode::FACTION_FEUD);
    });
}

void WrestlerItem::ReadMoves(const Value& record)
{
    const int rarity = Form->Rarity();
    auto readMove = [&](const Value& move) { return ReadMove(move, /*passive*/ false, rarity); };
    ReadList(record, "InnateCards", InnateCards, readMove);
    ReadList(record, "LearnedCards", LearnedCards, readMove);
    ReadList(record, "Loadout", Loadout, ReadText);
    Read(record, "PassiveAbility", [&](const Value& move) { PassiveAbility = ReadMove(move, /*passive*/ true, rarity); });
    for (size_t i = 0; i < AbilitySet.size(); ++i) AbilitySet[i] = Loadout[i].empty() ? nullptr : GetAbility(Loadout[i]);
}

void WrestlerItem::ReadSkins(const Value& record)
{
    Read(record, "SkinsOwned", [&](const Value& skins) {
        for (int i = 0; skins.IsList() && i < skins.Count(); ++i) acquiredSkinIDs.Add(ReadText(skins[i]));
    });
    std::string id;
    Read(record, "SkinID", [&](const Value& skin) { id = ReadText(skin); });
    const Ptr<SkinData> skin = id.empty() ? nullptr : SkinDataManager::Instance().GetData(id);
    if (!skin && !id.empty()) LogWarning("A superstar wears a skin that no table knows: " + id);
    EquipSkin(skin ? skin->SkinVisualID() : std::string_view());
    IsSkinLocked = TFUtils::LoadBool(record, "SkinLocked", false);
}

// Who stands in its entourage, and in whose it stands itself.
void WrestlerItem::ReadEntourage(const Value& record)
{
    Read(record, "TrainerIDs", [&](const Value& ids) {
        if (!ids.IsList()) return;
        Trainers.assign(size_t(Form->SSGroup() ? Form->SSGroup()->TrainerSlotsMax() : 0), nullptr);
        const Value* talents = record.Find("Trainers");
        for (size_t i = 0; i < Trainers.size() && i < ids.size(); ++i) {
            std::string id = ReadText(ids[int(i)]);
            if (id.empty()) continue;
            const Value* trainer = talents && talents->IsMap() ? talents->Find(id) : nullptr;
            int talent = trainer && trainer->IsMap() ? TFUtils::LoadInt(*trainer, "Talent", 0) : 0;
            const auto known = New<Trainer>(ShortID(id), talent, IsPlayerOwned, !IsPlayerOwned);
            if (known->groupID().empty()) LogWarning("A trainer that no table knows: " + id);
            else Trainers[i] = known;
        }
        m_traineeID = TFUtils::LoadString(record, "TrainingID", "");
    });
    Read(record, "TrainingID", [&](const Value& ids) {
        traineeIds.clear();
        for (const std::string& id : Split(ReadText(ids), ','))
            if (!id.empty()) traineeIds.Add(ShortID(id));
    });
}

bool WrestlerItem::UpdateWrestler(const Value& record)
{
    const int talent = Talent();
    RollbackWrestlerOnEndMatchError(record);
    Read(record, "Loadout", [&](const Value& moves) {
        for (size_t i = 0; moves.IsList() && i < Loadout.size(); ++i)
            Loadout[i] = i < moves.size() ? ReadText(moves[int(i)]) : std::string();
    });
    if (record.Contains("SS_TP_Pool")) SS_TP_Pool = TFUtils::LoadInt(record, "SS_TP_Pool", 0);
    ReadEntourage(record);
    if (int id = TFUtils::LoadInt(record, "UniqueID", 0); id > 0) UniqueId = id;
    if (record.Contains("SkinLocked")) IsSkinLocked = TFUtils::LoadBool(record, "SkinLocked", false);
    return Talent() != talent;
}

// Also the first part of every update.
void WrestlerItem::RollbackWrestlerOnEndMatchError(const Value& record)
{
    if (record.Contains("CurrentHP")) SetCurrentHP(TFUtils::LoadInt(record, "CurrentHP", CurrentHP));
    HPUpdatedTime = TFUtils::LoadUint(record, "HPUpdatedTime", HPUpdatedTime);
    HPInjuredTime = TFUtils::LoadUint(record, "HPInjuredTime", HPInjuredTime);
    Xp = TFUtils::LoadLong(record, "Xp", Xp);
    if (record.Contains("InFightCard")) InFightCard = TFUtils::LoadBool(record, "InFightCard", false);
}

// ---- What a battle is told

// A foe of the campaign starts with its boosted health times the quest's factor.
static int GetFoeHealth(WrestlerItem& foe, const Ptr<QuestData>& quest)
{
    const float factor = QuestLoadoutData::FactorOf(foe, quest, WrestlerStat::HP);
    const Ref<BoostController>& boosts = BoostController::Instance(); // none in the first battle, which begins during the start
    return ToInt(std::ceil(factor * float(boosts ? boosts->GetWrestlerHealthBoost(foe, false, true, false) : foe.HP())));
}

// The server knows the moves of campaign foes by itself.
static void SaveOpponentMoves(ValueMap& record, const List<Ptr<AbilityItem>>& moves, const GameStateData& state)
{
    ValueList texts;
    if (state.IsPVP) {
        for (const Ptr<AbilityItem>& move : moves)
            texts.Add(move ? Value(Format("{0}:{1}", move->GetID(), move->AbilityLevel())) : Value());
        record.Add("AbilityIDs", texts);
    } else if (state.IsFightCard || state.IsFactionFeud) {
        for (const Ptr<AbilityItem>& move : moves)
            texts.Add(move ? Format("{0},{1},{2}", move->GetID(), move->AbilityLevel(), move->AbilityPriority) : ",1,-1");
        record.Add("AbilitySet", texts);
    }
}

void WrestlerItem::SaveInnateCardsToDict(ValueMap& record)
{
    ValueList moves;
    for (const Ptr<AbilityItem>& move : InnateCards)
        if (move) moves.Add(WriteMove(*move, Form->Rarity()));
    record.Add("InnateCards", moves);
}
void WrestlerItem::SavePassiveAbilityToDict(ValueMap& record)
{
    record.Add("PassiveAbility", PassiveAbility ? WriteMove(*PassiveAbility, Form->Rarity()) : Value(""));
}
void WrestlerItem::SaveTrainersToDict(ValueMap& record) const
{
    ValueList trainers;
    for (const Ptr<Trainer>& trainer : Trainers)
        if (trainer) trainers.Add(ValueMap{{"ID", trainer->wrestlerID()}, {"Talent", trainer->talent()}});
    record.Add("Trainers", trainers);
}

Value WrestlerItem::SaveToDictR50(bool ignoreTrainer, bool isOpponent, int index)
{
    const GameStateData& state = PlayerInfoScript::State();
    ValueMap record;
    record.Add("ID", Form->ID);
    record.Add("UniqueID", UniqueId);
    int health = GetCurrentHP();
    if (isOpponent && !state.IsFactionFeud && !state.IsPVP) health = GetFoeHealth(*this, state.CurrentActiveQuest);
    record.Add("CurrentHP", health);
    record.Add("Xp", Xp);
    record.Add("StartedRarity", StartedRarity);
    record.Add("StartedTier", NameOf(StartedTier));
    record.Add("Level", Level());

    ValueList moves, skins;
    for (size_t i = 0; i < Loadout.size(); ++i) {
        Loadout[i] = i < AbilitySet.size() && AbilitySet[i] ? std::string(AbilitySet[i]->GetID()) : std::string();
        moves.Add(Loadout[i]);
    }
    for (const std::string& skin : acquiredSkinIDs) skins.Add(skin.empty() ? Value() : Value(skin));
    record.Add("Loadout", moves);
    record.Add("SkinsOwned", skins);
    record.Add("AILevel", AILevel);
    record.Add("MaxTrainerSlots", Form->SSGroup() ? Form->SSGroup()->TrainerSlotsMax() : 0);

    if (isOpponent) SaveOpponentMoves(record, AbilitySet, state);
    else SaveInnateCardsToDict(record);
    SavePassiveAbilityToDict(record);
    if (!ignoreTrainer && !Trainers.empty()) SaveTrainersToDict(record);
    if (equipedBossBreaker) {
        record.Add("BBID", equipedBossBreaker->GetID());
        record.Add("BBLV", equipedBossBreaker->Level);
    }

    std::optional<List<Ptr<MomentPosterBoostItem>>> boosts = MomentPosterBoostItems;
    if (!isOpponent) {
        boosts = GetMomentPosterBoostsByGameMode(state.GetPosterMode());
        if (!ignoreTrainer) LKAnalyticsManager::SetBoostForSS(index, *boosts); // his trainers come with the same index
    }
    if (boosts) {
        ValueList posters;
        for (const Ptr<MomentPosterBoostItem>& boost : *boosts) posters.Add(ValueMap{{"ID", boost->ID}, {"value", boost->BoostVal}});
        record.Add("MP", posters);
    }
    return record;
}
