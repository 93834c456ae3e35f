#include "items/belts/BeltRuneManager_R39.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/RuneItem_R39.h"
#include "store/vip/PlayerSubsData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

static LKPlayerData& Player() { return PlayerInfoScript::Player(); }

static void TellRosterBadges()
{
    if (!BadgingSystemManager_R48::HasInstance()) return;
    BadgingSystemManager_R48::Instance()->UpdateRosterTitleTabBadgeState();
    BadgingSystemManager_R48::Instance()->DispatchRosterBadgeChanged(0);
}

const Ptr<BeltRuneManager_R39>& BeltRuneManager_R39::GetBeltRuneManager() { return PlayerInfoScript::Resources().GetBeltRuneManager(); }

// ---- Look-ups

List<Ptr<RuneItem_R39>> BeltRuneManager_R39::GetRune(RuneType type) const
{
    List<Ptr<RuneItem_R39>> runes;
    for (const auto& [id, rune] : runeDict)
        if (rune->Type == type) runes.Add(rune);
    return runes;
}

Ptr<BeltItem_R39> BeltRuneManager_R39::GetSsBelt(const WrestlerItem& wrestler) const { return GetSsBelt(wrestler.Form->ID); }
Ptr<BeltItem_R39> BeltRuneManager_R39::GetSsBelt(std::string_view superstarId) const
{
    for (const auto& [id, belt] : allBelts)
        if (belt->IsBeltEquipped() && belt->WresterID == superstarId) return belt;
    return nullptr;
}

BeltRuneManager_R39::Belts BeltRuneManager_R39::ListBeltAvailable() const
{
    Belts free;
    for (const auto& [id, belt] : allBelts)
        if (!belt->IsBeltEquipped()) free.Add(belt);
    return free;
}

List<std::pair<std::string, BeltRuneManager_R39::Belts>> BeltRuneManager_R39::ListBeltByRarity() const
{
    List<std::pair<std::string, Belts>> groups;
    for (const auto& [id, belt] : allBelts) {
        if (!belt->BeltRarityData()) continue;
        const int known = groups.FindIndex([&](const auto& group) { return group.first == belt->Rarity; });
        if (known < 0) groups.Add({belt->Rarity, {}});
        groups[size_t(known < 0 ? groups.Count() - 1 : known)].second.Add(belt);
    }
    auto rank = [](const auto& group) { return group.second[0]->BeltRarityData()->intBeltRarity(); };
    StableSort(groups, [&](const auto& a, const auto& b) { return rank(a) > rank(b); });
    return groups;
}

bool BeltRuneManager_R39::isSsCanEquipBelt(const WrestlerItem& wrestler, const BeltItem_R39* belt)
{
    if (!belt) return wrestler.Form->Rarity() >= MiscParams::Instance().MinSSStarCanEquipBelt;
    const Ptr<BeltRarityData> rarity = belt->BeltRarityData();
    return rarity && wrestler.Form->Rarity() >= rarity->SSRestriction;
}

int BeltRuneManager_R39::beltInventorySlot() const { return MiscParams::Instance().BaseBeltInventoryLimit + beltExtendSlot; }
int BeltRuneManager_R39::runeInventorySlot() const { return MiscParams::Instance().BaseRuneInventoryLimit + runeExtendSlot; }

// ---- Coming and going

void BeltRuneManager_R39::AddBeltItem(const Ptr<BeltItem_R39>& belt, bool isNew, bool dispatchRosterBadge)
{
    if (!belt || belt->IsSendToMailReward() || allBelts.Contains(belt->ID)) return;
    mIsDirty = true;
    allBelts.Set(belt->ID, belt);
    LKAnalyticsManager::Instance()->TrackingStrapsProgression("strap_earn", belt, nullptr);
    if (!isNew || Player().NewBelts.Contains(belt->ID)) return;
    Player().NewBelts.Set(belt->ID, true);
    if (dispatchRosterBadge) TellRosterBadges();
}

void BeltRuneManager_R39::AddRuneItem(const Ptr<RuneItem_R39>& rune, bool earning, bool isNew, bool dispatchRosterBadge)
{
    if (!rune) return;
    if (earning) LKAnalyticsManager::Instance()->TrackingRuneProgression(rune, "Earn", true);
    if (rune->IsSendToMailReward() || !rune->data) return;
    mIsDirty = true;
    runeDict.Set(rune->ID, rune);
    if (!isNew || rune->IsNew()) return;
    rune->SetIsNew(true);
    if (rune->Type == RuneType::Skill && dispatchRosterBadge) TellRosterBadges();
}

void BeltRuneManager_R39::RemoveBelt(std::string_view id)
{
    allBelts.Remove(id);
    Player().NewBelts.Map().Remove(id);
}

void BeltRuneManager_R39::RemoveRunes(const List<std::string>& ids)
{
    for (const std::string& id : ids) {
        if (const Ptr<RuneItem_R39> rune = GetRuneItem(id)) LKAnalyticsManager::Instance()->TrackingRuneProgression(rune, "Dust", true);
        runeDict.Remove(id);
        Player().NewRunes.Map().Remove(id);
    }
    TellRosterBadges();
}

void BeltRuneManager_R39::UpdateBeltItemSSID(std::string_view before, const Ptr<WrestlerItem>& now)
{
    if (!now) return;
    auto isWorn = [&](const BeltItem_R39& belt) {
        if (!before.empty()) return belt.WresterID == before;
        const Ptr<WrestlerData> wearer = WrestlerDataManager::Instance().GetData(belt.WresterID);
        return wearer && wearer->GroupID() == now->Form->GroupID();
    };
    for (const auto& [id, belt] : allBelts) {
        if (!belt->IsBeltEquipped() || !isWorn(*belt)) continue;
        belt->WresterID = now->Form->ID;
        return UpdateLocalCacheAfterUpdatingBR();
    }
}

void BeltRuneManager_R39::SeenAllBelt()
{
    Player().NewBelts = ValueMap();
    TellRosterBadges();
}

void BeltRuneManager_R39::RemoveAllBelts()
{
    for (const auto& [id, rune] : runeDict) rune->UnEquipFromBelt();
    allBelts = {};
    TellRosterBadges();
}

void BeltRuneManager_R39::RemoveAllRunes(RuneType type)
{
    for (const Ptr<RuneItem_R39>& rune : GetRune(type)) {
        if (const Ptr<BeltItem_R39> belt = rune->BeltItem()) belt->UnEquipRune(rune->ID);
        rune->SetIsNew(false);
        runeDict.Remove(rune->ID);
    }
    TellRosterBadges();
}

void BeltRuneManager_R39::UpdateListNew()
{
    auto prune = [](Value& marks, const auto& owned) {
        List<std::string> gone;
        for (const auto& [id, mark] : marks.Map())
            if (!owned.Contains(id)) gone.Add(id);
        for (const std::string& id : gone) marks.Map().Remove(id);
        return !gone.empty();
    };
    const bool belts = prune(Player().NewBelts, allBelts), runes = prune(Player().NewRunes, runeDict);
    if (belts || runes) TellRosterBadges();
}

// ---- What the player has been told

// The overview can always be read again.
static bool IsTold(BeltTutorial tutorial) { return Player().BeltRuneTutorials.Contains(std::string(NameOf(tutorial))); }
bool BeltRuneManager_R39::IsFinishTutorial(BeltTutorial tutorial) { return tutorial != BeltTutorial::Overview && IsTold(tutorial); }
bool BeltRuneManager_R39::ShouldShowTutorial(BeltTutorial tutorial) { return tutorial == BeltTutorial::Overview || !IsTold(tutorial); }
void BeltRuneManager_R39::SetTutorialActived(BeltTutorial tutorial)
{
    if (tutorial != BeltTutorial::Overview && !IsTold(tutorial)) Player().BeltRuneTutorials.Add(std::string(NameOf(tutorial)));
}

void BeltRuneManager_R39::GetSkillRuneCurrencyConfig(int& resetValue, int& maxValue)
{
    resetValue = 1;
    maxValue = 2;
    const MiscParams& settings = MiscParams::Instance();
    auto take = [&](std::string_view name) {
        const List<int>* option = settings.SkillRuneCurrencyOpts.Find(name);
        if (!option || option->Count() < 2) return;
        resetValue = (*option)[0];
        maxValue = (*option)[1];
    };
    take("normal");
    const Ptr<PlayerSubsData> subscription = Player().GetPlayerSubsData(settings.SkillRuneSubs);
    if (subscription && subscription->IsSubscriber()) take("SkillRuneSubs");
}
