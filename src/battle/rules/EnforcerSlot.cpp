/*
 * Works out how much boost an enforcer slot gives with the wrestler who is in it. The slot's row
 * holds the requirements, and its boosts hold a base and an enhanced value. Meeting the basic
 * requirement earns the base value; meeting the advanced one and the talent as well earns the
 * enhanced value.
 */
#include "battle/rules/EnforcerSlot.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BattleScoreData.h"
#include "data/FlatTable.h"
#include "data/tables/EnforcerSlot_generated.h"
#include "engine/core/Text.h"
#include "superstars/model/WrestlerItem.h"

FLAT_TABLE(82, EnforcerSlotDataManager, "db_EnforcerSlot.bin", EnforcerSlotFlatBuffer, ID)

void EnforcerSlotData::Populate(const EnforcerSlotFlatBufferDataRaw& raw)
{
    BasicReq = View(raw.BasicReq());
    AdvancedReq = View(raw.AdvancedReq());
    TalentsReq = ListOf(raw.TalentsReq());
}

List<Ptr<BattleScoreData>> EnforcerSlotData::GetBattleScores() const
{
    const std::string& name = boosts.BattleScores;
    List<Ptr<BattleScoreData>> rules;
    if (name.empty()) return rules;
    // The name may be a rule's ID, its kind or its group, so one name can bring in several rules.
    for (const Ptr<BattleScoreData>& rule : BattleScoreDataManager::Instance().GetDatabase())
        if (rule->ID == name || NameOf(rule->Rule) == name || (rule->Group && NameOf(*rule->Group) == name)) rules.Add(rule);
    return rules;
}

EnforcerSlot::EnforcerSlot(std::string_view id, int talent, EnforcerSlotData::Boosts boosts) : m_talent(talent)
{
    const Ptr<EnforcerSlotData> row = EnforcerSlotDataManager::Instance().GetData(id);
    if (!row) return;
    // A copy, because the boosts are written into it and the table's row must stay as it is for
    // other slots.
    Form = New<EnforcerSlotData>(*row);
    Form->boosts = std::move(boosts);
}

EnforcerSlot::EnforcerSlot(std::string_view id, std::string_view groupID, int talent)
    : Form(EnforcerSlotDataManager::Instance().GetData(id)),
      equippedWrestler(PlayerInfoScript::Resources().GetWrestlerBySSGroupID(groupID)),
      m_talent(talent)
{
}

void EnforcerSlot::SetEnforcerData(Ptr<EnforcerSlotData> form, int talent)
{
    Form = std::move(form);
    m_talent = talent;
}

int EnforcerSlot::TalentRequire() const
{
    if (m_talent != kTalentOfRow) return m_talent;
    // With TalentsReq of 2 and 4, a Diff of 1 asks for 4; a Diff outside the list asks for 0.
    return Form && Diff >= 0 && Diff < Form->TalentsReq.Count() ? Form->TalentsReq[size_t(Diff)] : 0;
}

static bool Meets(const WrestlerItem& wrestler, std::string_view requirements)
{
    // An empty requirement is met by everybody; otherwise it is a list separated by commas.
    return requirements.empty() || wrestler.CanHeFightThisMatch(Split(requirements, ','), true);
}

bool EnforcerSlot::MeetsBasicRequirement(const WrestlerItem& wrestler) const { return Form && Meets(wrestler, Form->BasicReq); }

bool EnforcerSlot::isBaseBoostActive() const { return equippedWrestler && MeetsBasicRequirement(*equippedWrestler); }

bool EnforcerSlot::isEnhancedBoostActive() const
{
    // The base test must stay first: it makes sure that the wrestler and Form exist before they
    // are used.
    return isBaseBoostActive() && Meets(*equippedWrestler, Form->AdvancedReq) && equippedWrestler->Talent() >= TalentRequire();
}

float EnforcerSlot::FinalBoost() const
{
    // The enhanced value replaces the base one: 0.1 and 0.25 give 0.25, not 0.35.
    if (isEnhancedBoostActive()) return Form->boosts.EnhancedBuff;
    return isBaseBoostActive() ? Form->boosts.BaseBuff : 0;
}
