#include "items/belts/BeltRuneBadge_R39.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Reset.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

using Badge = BeltRuneBadge_R39;

static const OnReload s_reset(Badge::ResetDictionary);

void Badge::AddToDictionary(Map<std::string, int>& map, const std::string& superstar, BadgeType type) { map.Make(superstar) |= int(type); }
void Badge::AddToDictionary(Owners& map, const std::string& key, const std::string& value)
{
    if (List<std::string>& values = map.Make(key); !values.Contains(value)) values.Add(value);
}

void Badge::ResetDictionary()
{
    mWrestlers = {};
    mBelts = mRunes = mBeltSlots = {};
}

void Badge::UpdateBadgeDict()
{
    ResetDictionary();
    if (!PlayerInfoScript::HasInstance() || PlayerInfoScript::Player().GetPlayerRank() < MiscParams::Instance().MinLvlForBelt) return;
    const BeltRuneManager_R39& holdings = *BeltRuneManager_R39::GetBeltRuneManager();
    const List<Ptr<BeltItem_R39>> belts = GetBeltsForBadgeCheck(holdings);
    const List<Ptr<RuneItem_R39>> runes = GetRunesForBadgeCheck(holdings);
    if (belts.empty() && runes.empty()) return;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().GetWrestlersForBeltRuneBadgeCheck(MaxWrestlerCheck))
        if (BeltRuneManager_R39::isSsCanEquipBelt(*superstar)) Look(*superstar, holdings.GetSsBelt(*superstar), belts, runes);
}

// What is new and free.
List<Ptr<BeltItem_R39>> Badge::GetBeltsForBadgeCheck(const BeltRuneManager_R39& holdings)
{
    List<Ptr<BeltItem_R39>> belts;
    for (const auto& [id, belt] : holdings.allBelts)
        if (belt->CanUseForBadgeCheck()) belts.Add(belt);
    return belts;
}
List<Ptr<RuneItem_R39>> Badge::GetRunesForBadgeCheck(const BeltRuneManager_R39& holdings)
{
    List<Ptr<RuneItem_R39>> runes;
    for (const auto& [id, rune] : holdings.GetAllRune())
        if (rune->CanUseForBadgeCheck()) runes.Add(rune);
    return runes;
}

// Whether a new belt is worth a look for whoever wears `worn`.
static bool IsBetter(const BeltItem_R39& belt, const BeltItem_R39* worn)
{
    if (!worn || !worn->BeltRarityData()) return true;
    const int now = worn->BeltRarityData()->intBeltRarity(), then = belt.BeltRarityData()->intBeltRarity();
    return then > now || (then == now && belt.beltBonus && !worn->beltBonus);
}

static bool IsBetter(const RuneItem_R39& rune, const BeltItem_R39* worn)
{
    if (rune.Type == RuneType::Skill) return true;
    const Ptr<BeltSlot_R39> slot = worn ? worn->GetSlot(rune.data->SlotID) : nullptr;
    if (!slot || slot->SlotStatus == BeltSlotStatus::Unavailable || slot->SlotStatus == BeltSlotStatus::Locked) return false;
    const Ptr<RuneItem_R39> before = slot->CurrentRune();
    return !before || (before->Type == RuneType::Buff && before->Rarity() < rune.Rarity());
}

void Badge::Look(const WrestlerItem& superstar, const Ptr<BeltItem_R39>& worn, const List<Ptr<BeltItem_R39>>& belts,
    const List<Ptr<RuneItem_R39>>& runes)
{
    const std::string id(superstar.Form->ID);
    for (const Ptr<BeltItem_R39>& belt : belts) {
        if (!BeltRuneManager_R39::isSsCanEquipBelt(superstar, belt.get()) || !belt->IsSSWearable(superstar)) continue;
        if (!IsBetter(*belt, worn.get())) continue;
        AddToDictionary(mWrestlers, id, BadgeType::Belt);
        AddToDictionary(mBelts, belt->ID, id);
    }
    for (const Ptr<RuneItem_R39>& rune : runes) {
        if (!IsBetter(*rune, worn.get())) continue;
        AddToDictionary(mWrestlers, id, rune->Type == RuneType::Skill ? BadgeType::SkillRune : BadgeType::Rune);
        AddToDictionary(mRunes, rune->ID, id);
        AddToDictionary(mBeltSlots, id, rune->data->SlotID);
    }
}

bool Badge::ShouldShow(Location location, const List<std::string>& parameters)
{
    const std::string first = parameters.empty() ? "" : parameters[0];
    const auto hasKind = [&](BadgeType type) { return !first.empty() && (mWrestlers.Get(first) & int(type)) != 0; };
    switch (location) {
    case Location::RosterButton: return !mWrestlers.empty();
    case Location::WrestlerPortrait:
    case Location::TitleButton: return mWrestlers.Contains(first);
    case Location::BeltButton: return hasKind(BadgeType::Belt);
    case Location::RuneButton: return hasKind(BadgeType::Rune);
    case Location::SkillRuneButton: return hasKind(BadgeType::SkillRune);
    case Location::BeltSlot: return parameters.size() > 1 && mBeltSlots.Get(first).Contains(parameters[1]);
    case Location::BeltIndividual: return mBelts.Contains(first);
    case Location::RuneIndividual: return mRunes.Contains(first);
    case Location::None: break;
    }
    return false;
}

void Badge::OnOpenInventory(BadgeType type)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const int64_t now = TFUtils::EpochTimeMillis();
    if (type == BadgeType::Belt) player.BeltInvenLST = now;
    else (type == BadgeType::SkillRune ? player.SkillRuneInvenLST : player.RuneInvenLST) = now;
    if (type != BadgeType::Belt)
        for (auto& [superstar, slots] : mBeltSlots)
            slots.RemoveIf([&](const std::string& slot) { return (slot >= "5") == (type == BadgeType::SkillRune); });
    mWrestlers.RemoveIf([&](const std::string&, int& kinds) {
        kinds &= ~int(type);
        return kinds == 0;
    });
}

void Badge::OnCloseInventory(BadgeType type)
{
    if (type == BadgeType::Belt) mBelts = {};
    if (type == BadgeType::Rune) mRunes = {};
}

void Badge::OnViewItem(BadgeType type, std::string_view id)
{
    if (type == BadgeType::Belt) mBelts.Remove(id);
    if (type == BadgeType::Rune) mRunes.Remove(id);
}
