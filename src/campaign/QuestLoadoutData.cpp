/*
 * Reads the foes of the quests from three tables, one per difficulty, and builds what they bring
 * to a match. A foe may take several rows: the first gives the wrestler, the levels and the stat
 * factors, and each row, the first included, may add an ability and a trainer. Little is decoded
 * while reading; the getters go to the raw rows at each call and look up wrestlers, skins, belts
 * and abilities in their own tables.
 */
#include "campaign/QuestLoadoutData.h"
#include "campaign/QuestData.h"
#include "data/FlatTable.h"
#include "data/tables/QuestLoadouts_generated.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/belts/BeltTemplateData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

BATCH_TABLE(27, QuestLoadoutDataManager, "db_QuestLoadouts.bin", TableFormat::Flat)
BATCH_TABLE(28, QuestLoadoutDataManager_1, "db_QuestLoadouts_1.bin", TableFormat::Flat)
BATCH_TABLE(29, QuestLoadoutDataManager_2, "db_QuestLoadouts_2.bin", TableFormat::Flat)

// A row whose id contains that of the foe before belongs to that foe.
void QuestLoadoutDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    KeepBytes(bytes);
    const auto* items = FlatRoot<QuestLoadoutsFlatBuffer>(*bytes).Items();
    if (!items) return;
    QuestLoadoutData* foe = nullptr;
    for (const QuestLoadoutsFlatBufferDataRaw* item : *items) {
        // With the ids "Q1_A", "Q1_A_2", "Q2_A" the first two rows make one foe and the third
        // starts another. Any text contains the empty one, so without the test for it a foe with
        // no id would swallow all rows after it.
        if (!foe || foe->ID.empty() || View(item->LoadoutID()).find(foe->ID) == std::string_view::npos) {
            foe = &MakeRow();
            FillRow(*foe, *item, item->LoadoutID());
            AddRow(*foe);
        }
        // The first row of a foe goes in as well, so Entries() and Trainers() find all its rows
        // here.
        foe->listSubBufferData.Add(item);
    }
}

Ptr<QuestLoadoutData> QuestLoadoutDataManager::GetDataWithDifficulty(std::string_view id, int difficulty)
{
    switch (difficulty) {
    case 0: return QuestLoadoutDataManager::Instance().GetData(id);
    case 1: return QuestLoadoutDataManager_1::Instance().GetData(id);
    case 2: return QuestLoadoutDataManager_2::Instance().GetData(id);
    default: return nullptr;
    }
}

std::string QuestLoadoutData::WrestlerID() const { return std::string(View(raw->A0())); }
GenderType QuestLoadoutData::WrestlerGender() const
{
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(View(raw->A0()));
    // Universal also stands for a wrestler without a row or without a group.
    return row && row->SSGroup() ? row->SSGroup()->Gender() : GenderType::Universal;
}
int QuestLoadoutData::WrestlerLevel() const { return std::max(1, raw->A1()); }
int QuestLoadoutData::AILevel() const { return std::max(1, raw->A2()); }
std::string_view QuestLoadoutData::SkinID() const { return View(raw->D0()); }
std::string QuestLoadoutData::SkinVisualID() const
{
    const Ptr<SkinData> skin = SkinID().empty() ? nullptr : SkinDataManager::Instance().GetData(SkinID());
    return skin ? std::string(skin->SkinVisualID()) : std::string();
}
int QuestLoadoutData::SkinBoostCount() const { return raw->D1(); }
std::string QuestLoadoutData::StatScalingId() const { return std::string(View(raw->StatScalingId())); }
Ptr<BeltTemplateData> QuestLoadoutData::BeltTemplate() const
{
    const std::string_view id = View(raw->Br());
    return id.empty() ? nullptr : BeltTemplateDataManager_R41::Instance().GetData(id);
}

List<QuestLoadoutEntry> QuestLoadoutData::Entries() const
{
    List<QuestLoadoutEntry> entries;
    for (const QuestLoadoutsFlatBufferDataRaw* row : listSubBufferData) {
        // Each row gets an entry, even without an ability, so that the places match the rows; such
        // an entry keeps its defaults.
        QuestLoadoutEntry& entry = entries.emplace_back();
        if (View(row->A3()).empty()) continue;
        entry.Ability = AbilityDataManager::Instance().GetData(View(row->A3()));
        entry.AbilityLevel = std::max(1, row->A4());
        if (!View(row->A5()).empty()) TryParseNumber(View(row->A5()), entry.AbilityPriority);
    }
    return entries;
}

// "SS_101:350" is a trainer with that talent.
List<Ptr<Trainer>> QuestLoadoutData::Trainers() const
{
    List<Ptr<Trainer>> trainers;
    for (const QuestLoadoutsFlatBufferDataRaw* row : listSubBufferData) {
        const List<std::string> pieces = Split(View(row->C1()), ':');
        // Takes exactly two pieces with a number as the second: "SS_101" or "SS_101:x" gives no
        // trainer. The tests run from left to right, so talent is read only once it has been set.
        if (int talent; pieces.size() == 2 && TryParseNumber(pieces[1], talent))
            trainers.Add(New<Trainer>(pieces[0], talent, false, false));
    }
    return trainers;
}

List<float> QuestLoadoutData::AIStatsFactors() const
{
    using enum WrestlerStat;
    List<float> factors(size_t(Count), 1.0f);
    // Zero or less leaves the factor at 1: with 1.5 for ATK and 0 elsewhere, ATK gets 1.5 and the
    // rest keep 1.
    for (const auto& [stat, factor] : {std::pair(HP, raw->B0()), {ATK, raw->B1()}, {PWR, raw->B2()}, {AGI, raw->B3()}, {TEC, raw->B4()},
             {RES, raw->B5()}, {CHT, raw->B6()}})
        if (factor > 0) factors[size_t(stat)] = factor;
    return factors;
}

float QuestLoadoutData::FactorOf(const WrestlerItem& foe, const Ptr<QuestData>& quest, WrestlerStat stat)
{
    float factor = 1;
    if (!quest) return factor;
    // Goes through the set of foes that is switched on now. The loop does not stop at a hit, so of
    // several that fit the last one counts; without any the factor stays 1.
    for (const Ptr<QuestLoadoutData>& loadout : quest->SetLoadouts())
        if (loadout && loadout->WrestlerID().find(foe.Form->GroupID()) != std::string::npos)
            factor = loadout->AIStatsFactors()[size_t(stat)];
    return factor;
}

Ptr<AbilityItem> QuestLoadoutEntry::BuildAbilityItem() const
{
    auto move = New<AbilityItem>(Ability, false, false);
    move->SetAbilityLevel(AbilityLevel);
    move->AbilityPriority = AbilityPriority;
    return move;
}
