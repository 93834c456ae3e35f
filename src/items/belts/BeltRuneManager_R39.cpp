#include "items/belts/BeltRuneManager_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Log.h"
#include "engine/core/Sort.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/CurrencyData.h"
#include "items/EquipmentReports.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/UIToolTipController.h"

static LKPlayerData& Player() { return PlayerInfoScript::Player(); }

const Ptr<BeltRuneManager_R39>& BeltRuneManager_R39::GetBeltRuneManager() { return PlayerInfoScript::Resources().GetBeltRuneManager(); }

// ---- Look-ups

List<Ptr<RuneItem_R39>> BeltRuneManager_R39::GetRune(RuneType type) const
{
    List<Ptr<RuneItem_R39>> runes;
    for (const auto& [id, rune] : type == RuneType::Buff ? buffRuneDict : skillRuneDict) runes.Add(rune);
    return runes;
}

Ptr<BeltItem_R39> BeltRuneManager_R39::GetSsBelt(const WrestlerItem& wrestler) const { return GetSsBelt(wrestler.Form->ID); }
Ptr<BeltItem_R39> BeltRuneManager_R39::GetSsBelt(std::string_view superstarId) const { return ListBeltEquipped().Get(superstarId); }

const Map<std::string, Ptr<BeltItem_R39>>& BeltRuneManager_R39::ListBeltEquipped() const
{
    if (_listBeltEquipped) return *_listBeltEquipped;
    _listBeltEquipped.emplace();
    for (const auto& [id, belt] : allBelts)
        if (belt->IsBeltEquipped()) _listBeltEquipped->Set(belt->WresterID, belt);
    return *_listBeltEquipped;
}

const BeltRuneManager_R39::Belts& BeltRuneManager_R39::ListBeltAvailable() const
{
    if (_listBeltAvailable) return *_listBeltAvailable;
    _listBeltAvailable.emplace();
    for (const auto& [id, belt] : allBelts)
        if (!belt->IsBeltEquipped()) _listBeltAvailable->Add(belt);
    return *_listBeltAvailable;
}

const List<std::pair<std::string, BeltRuneManager_R39::Belts>>& BeltRuneManager_R39::ListBeltByRarity() const
{
    if (_listBeltByRarity) return *_listBeltByRarity;
    Map<std::string, Belts> groups;
    for (const auto& [id, belt] : allBelts)
        if (belt->BeltRarityData()) groups.Make(belt->Rarity).Add(belt);
    _listBeltByRarity.emplace();
    for (const auto& [rarity, belts] : groups) _listBeltByRarity->Add({rarity, belts});
    StableSort(*_listBeltByRarity, [](const auto& a, const auto& b) {
        return BeltRarityComparer::Compare(a.second[0]->BeltRarityData(), b.second[0]->BeltRarityData()) < 0;
    });
    return *_listBeltByRarity;
}

void BeltRuneManager_R39::ResetBeltFilterTemp()
{
    _listBeltEquipped.reset();
    _listBeltAvailable.reset();
    _listBeltByRarity.reset();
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
    ResetBeltFilterTemp();
    LKAnalyticsManager::TrackingStrapsProgression("strap_earn", belt, nullptr);
    if (!isNew || Player().NewBelts.Contains(belt->ID)) return;
    Player().NewBelts.Set(belt->ID, true);
    if (dispatchRosterBadge) BadgingSystemManager_R48::TellRoster();
}

void BeltRuneManager_R39::AddRuneItem(const Ptr<RuneItem_R39>& rune, bool earning, bool isNew, bool dispatchRosterBadge)
{
    if (!rune) return;
    if (earning) LKAnalyticsManager::TrackingRuneProgression(rune, LKAnalyticsManager::RuneAction::Earn, true);
    if (rune->IsSendToMailReward() || !rune->data) return;
    AddRuneToDict(rune, true);
    if (!isNew || rune->IsNew()) return;
    rune->SetIsNew(true);
    if (rune->Type == RuneType::Skill && dispatchRosterBadge) BadgingSystemManager_R48::TellRoster();
}

void BeltRuneManager_R39::AddRuneToDict(const Ptr<RuneItem_R39>& rune, bool setIsDirty)
{
    if (!rune->data) return LogWarning("The rune " + rune->ID + " is of no known kind.");
    mIsDirty = setIsDirty;
    runeDict.Set(rune->ID, rune);
    (rune->Type == RuneType::Buff ? buffRuneDict : skillRuneDict).Set(rune->ID, rune);
}

void BeltRuneManager_R39::RemoveBelt(std::string_view id)
{
    allBelts.Remove(id);
    Player().NewBelts.Map().Remove(id);
    ResetBeltFilterTemp();
}

void BeltRuneManager_R39::RemoveRune(std::string_view id, bool dust)
{
    const Ptr<RuneItem_R39> rune = GetRuneItem(id);
    if (rune && dust) LKAnalyticsManager::TrackingRuneProgression(rune, LKAnalyticsManager::RuneAction::Dust, true);
    for (auto* runes : {&runeDict, &buffRuneDict, &skillRuneDict}) runes->Remove(id);
    Player().NewRunes.Map().Remove(id);
}

void BeltRuneManager_R39::RemoveArrayRune(const List<std::string>& ids, bool dust)
{
    for (const std::string& id : ids) RemoveRune(id, dust);
    BadgingSystemManager_R48::TellRoster();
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
        ResetBeltFilterTemp();
        return UpdateLocalCacheAfterUpdatingBR();
    }
}

void BeltRuneManager_R39::SeenAllBelt()
{
    Player().NewBelts = ValueMap();
    BadgingSystemManager_R48::TellRoster();
}

void BeltRuneManager_R39::RemoveAllBelts()
{
    for (const auto& [id, rune] : runeDict) rune->UnEquipFromBelt();
    allBelts = {};
    ResetBeltFilterTemp();
    BadgingSystemManager_R48::TellRoster();
}

void BeltRuneManager_R39::RemoveAllRunes(RuneType type)
{
    for (const Ptr<RuneItem_R39>& rune : GetRune(type)) {
        if (const Ptr<BeltItem_R39> belt = rune->BeltItem()) belt->UnEquipRune(rune->ID);
        RemoveRune(rune->ID, /*dust=*/false);
    }
    BadgingSystemManager_R48::TellRoster();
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
    if (belts || runes) BadgingSystemManager_R48::TellRoster();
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
    const Ptr<PlayerSubsData> subscription = PlayerInfoScript::Subscriptions().GetPlayerSubsData(settings.SkillRuneSubs);
    if (subscription && subscription->IsSubscriber()) take("SkillRuneSubs");
}

// ---- Their currencies

static void ShowTooltip(std::string_view currency, const Ref<SceneObject>& target)
{
    const Ptr<CurrencyData> row = CurrencyDataManager::Instance().GetCurrencyData(currency);
    if (row)
        UIToolTipController::Instance()->Show(
            target, {.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 200}, ZQXLocalization::Get(row->Description));
}
void BeltRuneManager_R39::OnShowTooltipBeltCurrencyClicked(const Ref<SceneObject>& target) { ShowTooltip("StrapCurrency", target); }
void BeltRuneManager_R39::OnShowTooltipRuneCurrencyClicked(const Ref<SceneObject>& target) { ShowTooltip("BuffRuneCurrency", target); }

// ---- Pictures

void BeltRuneManager_R39::AddCacheSprite(const std::string& path, const Ptr<Sprite>& sprite)
{
    if (!runeInventoryCacheSprite.Contains(path)) runeInventoryCacheSprite.Set(path, sprite);
}

// A widget is switched off while a picture is still on its way to it. What was asked for last then has to come the same way.
void BeltRuneManager_R39::LoadODL(const std::string& path, const Ref<Image>& image, bool cacheImage)
{
    if (!image || path.empty()) return;
    if (image->IsComponentEnabled()) {
        if (const Ptr<Sprite>& shown = image->GetSprite(); shown && shown->GetName() == path) return image->GetObject().SetActive(true);
        if (const Ptr<Sprite> known = cacheImage ? GetCacheSprite(path) : nullptr) {
            image->SetSprite(known);
            return image->GetObject().SetActive(true);
        }
    }
    ZQXResourceManager::TextureCallback keep;
    if (cacheImage)
        keep = [path](const Ptr<Texture>& texture) {
            if (texture) GetBeltRuneManager()->AddCacheSprite(path, New<Sprite>(texture, path));
        };
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image, keep, {.autoDestroy = !cacheImage});
}
