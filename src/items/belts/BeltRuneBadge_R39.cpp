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
#include "items/belts/RuneItem_R39.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

using Badge = BeltRuneBadge_R39;

static const OnReload s_reset(Badge::ResetDictionary);

static void AddOnce(List<std::string>& list, const std::string& item)
{
    if (!list.Contains(item)) list.Add(item);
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
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().GetWrestlersForBeltRuneBadgeCheck(MaxWrestlerCheck))
        if (BeltRuneManager_R39::isSsCanEquipBelt(*superstar)) Look(*superstar, holdings);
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

void Badge::Look(const WrestlerItem& superstar, const BeltRuneManager_R39& holdings)
{
    const std::string id(superstar.Form->ID);
    const Ptr<BeltItem_R39> worn = holdings.GetSsBelt(superstar);
    const auto mark = [&](BadgeType type) { mWrestlers.Make(id) |= int(type); };
    for (const auto& [beltId, belt] : holdings.allBelts) {
        if (!belt->CanUseForBadgeCheck() || !BeltRuneManager_R39::isSsCanEquipBelt(superstar, belt.get())) continue;
        if (!belt->IsSSWearable(superstar) || !IsBetter(*belt, worn.get())) continue;
        mark(BadgeType::Belt);
        AddOnce(mBelts.Make(beltId), id);
    }
    for (const auto& [runeId, rune] : holdings.runeDict) {
        if (!rune->data || !rune->CanUseForBadgeCheck() || !IsBetter(*rune, worn.get())) continue;
        mark(rune->Type == RuneType::Skill ? BadgeType::SkillRune : BadgeType::Rune);
        AddOnce(mRunes.Make(runeId), id);
        AddOnce(mBeltSlots.Make(id), rune->data->SlotID);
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
