#include "items/belts/StrapEquipController_R48.h"

#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/plates/SellRuneConfirmPopup_R39.h"
#include "items/belts/StrapSSEquipItem_R48.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/BreakTrainerController_R45.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/PlaySound.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(StrapEquipController_R48)
{
    TEMPLATE("Prefabs/frontEnd_equip_strap_r48");
    FIELDS(mMultiScroller, requirement)
    OPTIONAL_FIELDS(nobody)
}

static const ScreenFacts s_facts(
    "frontEnd_equip_strap_r48", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

void StrapEquipController_R48::ShowStrapEquipPopup(const Ptr<BeltItem_R39>& belt, Callback<bool> equipped)
{
    UIManager::Instance()->QueuePush("frontEnd_equip_strap_r48",
        New<ScreenInfo>(ScreenInfo{{"belt_item", belt}, {"callback", std::move(equipped)}}), /*showOnTop=*/true);
}

Ptr<WrestlerItem> StrapEquipController_R48::FindWhoHelpsTooMany(const Ptr<BeltItem_R39>& belt, const WrestlerItem& wrestler)
{
    for (const Ptr<BeltItem_R39>& one : {belt, BeltRuneManager_R39::GetBeltRuneManager()->GetSsBelt(wrestler)}) {
        const Ptr<WrestlerItem> wearer = one ? one->wrestlerItem() : nullptr;
        if (wearer && wearer->traineeIds.size() > 1) return wearer;
    }
    return nullptr;
}

void StrapEquipController_R48::ReplaceBelt(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, Callback<bool> done)
{
    if (const Ptr<WrestlerItem> helper = FindWhoHelpsTooMany(belt, *wrestler))
        return BreakTrainerController_R45::ShowBreakTrainerPopup(
            helper, nullptr, /*selectToRemove=*/false, [=] { ReplaceBelt(belt, wrestler, done); });
    ConfirmReplaceBelt(belt, wrestler, done);
}

void StrapEquipController_R48::ConfirmReplaceBelt(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, Callback<bool> done)
{
    const int cost = BeltRuneManager_R39::GetBeltRuneManager()->CostOfBelt(*belt, *wrestler);
    if (cost == 0) return EquipBelt(belt, wrestler, done);
    const bool isTakenOff = belt->WresterID == wrestler->Form->ID;
    ConfirmRemoveStrap_R48::ShowConfirmPopup(isTakenOff ? "!!R39_BELT_INV_UNEQUIPPED_TITLE" : "!!R48_CONFIRM_REPLACE_STRAP_TITLE",
        ZQXLocalization::Fill("!!R48_CONFIRM_REPLACE_STRAP_CONTENT", cost), "StrapCurrency", cost,
        [=] { EquipBelt(belt, wrestler, done); });
}

void StrapEquipController_R48::EquipBelt(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, Callback<bool> done)
{
    const char* sound = belt->WresterID == wrestler->Form->ID ? "Sounds/Drop" : "Sounds/Equip";
    BeltRuneManager_R39::GetBeltRuneManager()->EquipOrUnEquipBelt(belt, wrestler, [=](bool success, const Value&) {
        if (success) PlaySound(sound);
        done(success);
    });
}

Routine StrapEquipController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    beltItem = info->Get<Ptr<BeltItem_R39>>("belt_item");
    equipCallback = info->TryGet<Callback<bool>>("callback");
    PopulateData(/*keepPosition=*/false);
    co_await UIScreen::PushRoutine(info);
}

void StrapEquipController_R48::OnFocus(const std::string& previousScreenShortName)
{
    PopulateData(/*keepPosition=*/true);
    UIScreen::OnFocus(previousScreenShortName);
}

void StrapEquipController_R48::PopulateData(bool keepPosition)
{
    if (const Ptr<BeltItem_R39> held = BeltRuneManager_R39::GetBeltRuneManager()->GetBeltItemById(beltItem->ID)) beltItem = held;
    const Ptr<BeltRarityData> rarity = beltItem->BeltRarityData();
    Write(requirement, ZQXLocalization::Fill("!!R39_SS_STAR_REQUIREMENT", rarity ? rarity->SSRestriction : 0));
    GetListSS();
    PopulateSSList(keepPosition);
}

// The most talented first; those without a belt before those who would lose theirs.
void StrapEquipController_R48::GetListSS()
{
    listEquipableSS = listWearbleSS = {};
    List<Ptr<WrestlerItem>> wearers = beltItem->GetListSSCanEquip();
    WrestlerComparer({New<SortEntry>(SortTypeEnum::Talent)}).Sort(wearers);
    for (const Ptr<WrestlerItem>& one : wearers) {
        if (one->Form->ID == beltItem->WresterID) continue;
        one->BeltItem = BeltRuneManager_R39::GetBeltRuneManager()->GetSsBelt(*one);
        const bool hasStars = BeltRuneManager_R39::isSsCanEquipBelt(*one, beltItem.get());
        one->R48SsBeltState = !hasStars       ? R48BeltState::FeatureGateLimited
                              : one->BeltItem ? R48BeltState::BeltEquipped
                                              : R48BeltState::NoBeltEquipped;
        (hasStars ? listEquipableSS : listWearbleSS).Add(one);
    }
    StableSort(listEquipableSS, [](const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b) { return !a->BeltItem && b->BeltItem; });
}

void StrapEquipController_R48::PopulateSSList(bool keepPosition)
{
    List<Ptr<ScrollerDataBase>> scrollerData;
    for (const List<Ptr<WrestlerItem>>* list : {&listEquipableSS, &listWearbleSS})
        for (const Ptr<WrestlerItem>& one : *list) {
            const auto row = New<SSEquipStrapRow>();
            row->wrestler = one;
            row->beltItem = beltItem;
            row->DataPopulateCallback = Bind(this, &StrapEquipController_R48::OnDataPopulateCallback);
            scrollerData.Add(row);
        }
    Switch(nobody, scrollerData.empty());
    mMultiScroller->SetData(scrollerData);
    mMultiScroller->Reset(keepPosition);
}

void StrapEquipController_R48::OnDataPopulateCallback(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> cell)
{
    const Ptr<SSEquipStrapRow> row = As<SSEquipStrapRow>(data);
    if (const auto item = cell->GetComponent<StrapSSEquipItem_R48>()) item->Populate(row->wrestler, row->beltItem, equipCallback);
}

void StrapEquipController_R48::OpenSuperstar(const Ptr<WrestlerItem>& wrestler)
{
    if (const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>()) {
        hub->UpdateWrestler(wrestler);
        return UIManager::Instance()->QueuePopToScreen<RosterSuperstarHubController>();
    }
    RosterSuperstarHubController::Open(wrestler);
    if (GlobalBGScreenFadeController::HasInstance())
        GlobalBGScreenFadeController::Instance()->DarkenPanel(nullptr, 0.5f, /*isVipBackground=*/false);
}
