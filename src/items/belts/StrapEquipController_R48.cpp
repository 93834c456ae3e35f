#include "items/belts/StrapEquipController_R48.h"

#include "app/home/ScreenQueries.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "events/contests/CSSManager_R44.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/SellRuneConfirmPopup_R39.h"
#include "items/RewardEntry.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterRows.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "superstars/trainers/BreakTrainerController_R45.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(StrapEquipController_R48)
{
    TEMPLATE("Prefabs/frontEnd_equip_strap_r48");
    FIELDS(scroller, requirement)
}

static const ScreenFacts s_facts(
    "frontEnd_equip_strap_r48", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

void StrapEquipController_R48::ShowStrapEquipPopup(const Ptr<BeltItem_R39>& belt)
{
    UIManager::Instance()->QueuePush("frontEnd_equip_strap_r48", New<ScreenInfo>(ScreenInfo{{"belt_item", belt}}), /*showOnTop=*/true);
}

// Whoever loses a belt that lets him help several has to let some of them go first.
static Ptr<WrestlerItem> FindWhoHelpsTooMany(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler)
{
    for (const Ptr<BeltItem_R39>& one : {belt, BeltRuneManager_R39::GetBeltRuneManager()->GetSsBelt(*wrestler)}) {
        const Ptr<WrestlerItem> wearer = one ? one->wrestlerItem() : nullptr;
        if (wearer && wearer->traineeIds.size() > 1 && one->ContainsMEEBuff()) return wearer;
    }
    return nullptr;
}

void StrapEquipController_R48::PutOn(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, Callback<> done)
{
    if (const Ptr<WrestlerItem> helper = FindWhoHelpsTooMany(belt, wrestler))
        return BreakTrainerController_R45::ShowBreakTrainerPopup(
            helper, nullptr, /*selectToRemove=*/false, [=] { PutOn(belt, wrestler, done); });
    const Ptr<BeltRuneManager_R39>& holdings = BeltRuneManager_R39::GetBeltRuneManager();
    const bool isTakenOff = belt->WresterID == wrestler->Form->ID;
    const auto send = [=] {
        holdings->EquipOrUnEquipBelt(belt, wrestler, [=](bool success, const Value&) {
            if (success) PlaySound(isTakenOff ? "Sounds/Drop" : "Sounds/Equip");
            done();
        });
    };
    const int cost = holdings->CostOfBelt(*belt, *wrestler);
    if (cost == 0) return send();
    UnEquipRuneConfirmPopup_R41::ShowConfirmPopup(isTakenOff ? "!!R39_BELT_INV_UNEQUIPPED_TITLE" : "!!R48_CONFIRM_REPLACE_STRAP_TITLE",
        ZQXLocalization::Fill("!!R48_CONFIRM_REPLACE_STRAP_CONTENT", cost), "StrapCurrency", cost, send);
}

Routine StrapEquipController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    beltItem = info->Get<Ptr<BeltItem_R39>>("belt_item");
    // First those who have the stars and no belt yet, then those who would lose theirs; of each the most talented.
    List<Ptr<WrestlerItem>> wearers = beltItem->GetListSSCanEquip();
    wearers.Remove(beltItem->wrestlerItem());
    const auto rank = [this](const WrestlerItem& one) {
        const bool isBare = !BeltRuneManager_R39::GetBeltRuneManager()->GetSsBelt(one);
        return std::tuple(!HasStars(one), HasStars(one) && !isBare, -one.Talent());
    };
    StableSort(wearers, [&](const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b) { return rank(*a) < rank(*b); });
    List<Ptr<RosterInventoryRow>> rows;
    for (const Ptr<WrestlerItem>& wrestler : wearers) {
        if (rows.empty() || rows.back()->Wrestlers.size() == RosterInventoryRow::kTiles) {
            rows.Add(New<RosterInventoryRow>());
            rows.back()->DataPopulateCallback = Bind(this, &StrapEquipController_R48::PopulateRow);
        }
        rows.back()->Wrestlers.Add(wrestler);
        rows.back()->populate.Add(Bind(this, &StrapEquipController_R48::PopulateTile));
    }
    Write(requirement, StarRequirement());
    scroller->SetData(rows);
    scroller->Reset();
    co_await UIScreen::PushRoutine(info);
}

void StrapEquipController_R48::PopulateRow(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    cell->GetComponent<RosterInventoryRowScript>()->Populate(As<RosterInventoryRow>(row));
}

bool StrapEquipController_R48::HasStars(const WrestlerItem& wrestler) const
{
    return BeltRuneManager_R39::isSsCanEquipBelt(wrestler, beltItem.get());
}

std::string StrapEquipController_R48::StarRequirement() const
{
    const Ptr<BeltRarityData> rarity = beltItem->BeltRarityData();
    return ZQXLocalization::Fill("!!R39_SS_STAR_REQUIREMENT", rarity ? rarity->SSRestriction : 0);
}

void StrapEquipController_R48::OpenSuperstar(const Ptr<WrestlerItem>& wrestler)
{
    const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>();
    if (!hub) return UIManager::Instance()->QueuePush("frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", wrestler}}));
    hub->UpdateWrestler(wrestler);
    UIManager::Instance()->QueuePopToScreen<RosterSuperstarHubController>();
}

// Where he can get the stars that he lacks.
void StrapEquipController_R48::ShowHowToGrow(const Ptr<WrestlerItem>& wrestler)
{
    ToastController::ShowInformationalToast(StarRequirement());
    OpenSuperstar(wrestler);
}

// Those who lack stars stand last, in the dark.
void StrapEquipController_R48::PopulateTile(Ref<WrestlerTileScript> tile, Ptr<WrestlerItem> wrestler)
{
    tile->TileMode = WrestlerTileMode::StrapR48;
    tile->Populate(wrestler);
    tile->SetWrestlerPortraitSaturation(nullptr);
    tile->SetDarkenedFilter(!HasStars(*wrestler));
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetPosterThatRecruitWrestler(wrestler->Form->ID);
    Switch(tile->objCSSBoosted, poster && !CSSManager_R44::GetRBEEventsForCSS(New<RewardEntry>(poster->ID, 1)->ItemRewarded).empty());
    tile->OnClickCallback = Bind(this, [](StrapEquipController_R48& self, Ref<WrestlerTileScript> tapped) {
        if (!self.HasStars(*tapped->Wrestler)) return self.ShowHowToGrow(tapped->Wrestler);
        PutOn(self.beltItem, tapped->Wrestler, Bind(&self, [](StrapEquipController_R48& screen) { screen.Back(); }));
    });
}
