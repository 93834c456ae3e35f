#include "items/belts/plates/RuneItem_R39.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneRarityData.h"
#include "items/belts/plates/RuneTemplateData.h"

using Key = RuneDataKey;

// A reward that became this rune names both by other keys.
RuneItem_R39::RuneItem_R39(const Value& record)
    : ID(TFUtils::LoadString(record, record.Contains("converted_to") ? "converted_to" : Key::ID, "")),
      beltID(TFUtils::LoadString(record, Key::BeltID, "")),
      Type(RuneType(TFUtils::LoadInt(record, Key::Type, int(RuneType::Buff)))),
      Status(RuneStatus(TFUtils::LoadInt(record, Key::Status, int(RuneStatus::Inventory)))),
      CreatedTime(TFUtils::LoadLong(record, Key::CreatedTime, 0))
{
    const std::string kind = TFUtils::LoadString(record, record.Contains("item_id") ? "item_id" : Key::GenID, "");
    if (Type == RuneType::Buff) {
        Level = TFUtils::LoadInt(record, Key::Level, 1);
        data = RuneData::CreateBuffRune(record, kind);
    } else {
        data = RuneDataManager_R39::Instance().GetData(kind);
    }
}

RuneItem_R39::RuneItem_R39(const RuneTemplateData& row) : ID(row.ID), data(RuneData::CreateBuffRune(row)), Type(row.Type)
{
    if (Type == RuneType::Buff) Level = row.Level;
}

RuneItem_R39::RuneItem_R39(const Ptr<RuneData>& kind) : data(kind)
{
    const Ptr<BeltSlotData> slot = kind ? kind->SlotData() : nullptr;
    if (slot && slot->Type == BeltSlotData::BeltSlotType::Skill) Type = RuneType::Skill;
}

Value RuneItem_R39::SerializeDataToDict() const
{
    Value record = ValueMap{{std::string(Key::ID), ID}, {std::string(Key::Type), int(Type)}, {std::string(Key::BeltID), beltID},
        {std::string(Key::CreatedTime), CreatedTime}, {std::string(Key::GenID), data ? data->GeneratorID() : ""}};
    if (Type != RuneType::Buff || !data) return record;
    const Ptr<BuffRuneEffectData> primary = data->PrimaryEffect();
    record.Set(Key::Level, Level);
    record.Set(Key::Rarity, std::string(NameOf(data->Rarity())));
    record.Set(Key::SlotID, data->SlotID);
    record.Set(Key::Star, data->StarLvl());
    record.Set(Key::SetID, data->RuneSetID());
    record.Set(Key::PrimaryEffectID, primary ? primary->ID : "");
    ValueList effects;
    for (const std::string& effect : data->ParseSecondEffectsToList()) effects.push_back(effect);
    record.Set(Key::SecondaryEffectIDs, effects);
    return record;
}

float RuneItem_R39::PrimaryEffectValue(int level) const
{
    const Ptr<BuffRuneEffectData> effect = data ? data->PrimaryEffect() : nullptr;
    return effect ? effect->PrimaryEffectValue(data->StarLvl(), std::min(level, kMaxLevel)) : 0;
}

void RuneItem_R39::OnBuffRuneUpgradeSuccess(int newLvl, int talentBoost)
{
    Level = newLvl;
    if (const Ptr<BeltItem_R39> belt = BeltItem()) belt->TotalTalentBoost = talentBoost;
}

bool RuneItem_R39::IsMilestoneLevel(int level) const
{
    const Ptr<RuneRarityData> rarity = data ? data->RarityData() : nullptr;
    return rarity && rarity->MilestoneLvls.Contains(level);
}

bool RuneItem_R39::IsUnlockNewEffectWhenLevelUp() const
{
    return IsMilestoneLevel(NextLevel()) && data->RarityData()->GetLevelUnlockSecondaryEffect().Contains(NextLevel());
}

Ptr<BeltItem_R39> RuneItem_R39::BeltItem() const
{
    return beltID.empty() ? nullptr : BeltRuneManager_R39::GetBeltRuneManager()->GetBeltItemById(beltID);
}

bool RuneItem_R39::IsCanEquipToBelt(const Ptr<BeltItem_R39>& belt) const
{
    const Ptr<BeltSlot_R39> slot = belt && data ? belt->GetSlot(data->SlotID) : nullptr;
    return slot && slot->SlotStatus >= BeltSlotStatus::Empty && slot->RuneID != ID;
}

bool RuneItem_R39::IsAlreadyEquipToBelt(const Ptr<BeltItem_R39>& belt) const { return belt && !beltID.empty() && belt->ID == beltID; }

bool RuneItem_R39::IsNew() const { return PlayerInfoScript::Player().NewRunes.Contains(ID); }
void RuneItem_R39::SetIsNew(bool isNew)
{
    Value& marks = PlayerInfoScript::Player().NewRunes;
    if (isNew) marks.Set(ID, true);
    else marks.Map().Remove(ID);
}

bool RuneItem_R39::CanUseForBadgeCheck() const
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    return !IsEquiped() && CreatedTime >= (Type == RuneType::Buff ? player.RuneInvenLST : player.SkillRuneInvenLST);
}
