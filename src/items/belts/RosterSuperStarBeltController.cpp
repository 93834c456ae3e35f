#include "items/belts/RosterSuperStarBeltController.h"

#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltRuneWelcomePopupController_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/RuneInventoryScreen_R39.h"
#include "items/belts/StrapStatsInfo_R48.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterSuperStarBeltController)
{
    TEMPLATE("Prefabs/Belts/Superstar");
    FIELDS(objNonSSBelt, objSSBeltData, labelBeltEquip, beltItemDisplay, slotParent, slotTemplate)
    OPTIONAL_FIELDS(objStats, objSkillRuneButton, mCurrentPosterSpawnRoot, lblStatsButton, labelStats, strapButton, plateButton,
        skillRuneButton, mBadgeBeltButton, mBadgeRuneButton, mBadgeSkillRuneButton, currencies)
    BUTTONS(OnOpenBeltInventoryClicked, OnClickPlates, OnClickSkillRunes, OnClickClose, OnTapQuestionMark, OnChangeBeltStatsStateClicked)
}

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }
static void Tell(std::string_view key) { ToastController::ShowInformationalToast(ZQXLocalization::Get(key)); }
using Inventory = RuneInventoryScreen_R39;

Ref<RosterSuperstarHubController> RosterSuperStarBeltController::Hub() const { return FindOnStack<RosterSuperstarHubController>(); }

// ---- What it shows

void RosterSuperStarBeltController::Populate()
{
    BeltRuneManager_R39::SetTutorialActived(BeltTutorial::Intro_Light);
    if (BeltRuneManager_R39::ShouldShowTutorial(BeltTutorial::Intro)) BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Intro);
    const Ref<RosterSuperstarHubController> hub = Hub();
    if (!hub || !hub->CURRENT_WRESTLER()) return GetObject().SetActive(false);
    currentWrestler = hub->CURRENT_WRESTLER();
    const bool mayWear = BeltRuneManager_R39::isSsCanEquipBelt(*currentWrestler);
    currentBeltEquipped = mayWear ? Holdings()->GetSsBelt(*currentWrestler) : nullptr;

    SetLook(strapButton, !Holdings()->allBelts.empty());
    SetLook(plateButton, !Holdings()->GetRune(RuneType::Buff).empty());
    SetLook(skillRuneButton, !Holdings()->GetRune(RuneType::Skill).empty());
    Switch(objSkillRuneButton, !MiscParams::Instance().IsHideSkillRune);
    const List<std::string> id = {std::string(currentWrestler->Form->ID)};
    Switch(mBadgeBeltButton, BeltRuneBadge_R39::ShouldShow(BeltRuneBadge_R39::Location::BeltButton, id));
    Switch(mBadgeRuneButton, BeltRuneBadge_R39::ShouldShow(BeltRuneBadge_R39::Location::RuneButton, id));
    Switch(mBadgeSkillRuneButton, BeltRuneBadge_R39::ShouldShow(BeltRuneBadge_R39::Location::SkillRuneButton, id));
    for (const Ref<BeltRuneCurrencyController_R39>& currency : currencies) currency->RefreshUi();

    Switch(objSSBeltData, bool(currentBeltEquipped));
    Switch(objNonSSBelt, !currentBeltEquipped);
    Write(labelBeltEquip, mayWear ? ZQXLocalization::Get("!!R39_SS_NO_BELT_EQUIP")
                                  : ZQXLocalization::Fill("!!R39_SS_STAR_REQUIREMENT", MiscParams::Instance().MinSSStarCanEquipBelt));
    ShowPoster();
    isStatsShown = false;
    if (currentBeltEquipped) ShowBelt();
    ShowStats();
}

void RosterSuperStarBeltController::ShowBelt()
{
    beltItemDisplay->Populate(currentBeltEquipped, nullptr);
    Empty(slotParent);
    for (const Ptr<BeltSlot_R39>& slot : currentBeltEquipped->Slots)
        Instantiate(slotTemplate, slotParent)
            ->GetComponent<BeltSlotTileController_R39>()
            ->Populate(slot, false, Bind(this, &RosterSuperStarBeltController::OnTapSlot));
}

void RosterSuperStarBeltController::ShowPoster()
{
    Empty(mCurrentPosterSpawnRoot);
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetPosterThatRecruitWrestler(currentWrestler->Form->ID);
    Switch(mCurrentPosterSpawnRoot, bool(poster));
    if (!poster || !mCurrentPosterSpawnRoot || !ItemManager::HasInstance()) return;
    const Ref<SceneObject> made = ItemManager::Instance()->PopulateItemPanel(
        mCurrentPosterSpawnRoot, New<RewardEntry>(poster->ID, 1), {.posterMode = PosterTileMode::PosterReveal});
    if (const Ref<PosterTileScript> tile = made ? made->GetComponent<PosterTileScript>() : nullptr)
        tile->OnClickCallback = [hub = Hub()](Ref<PosterTileScript> tapped) { hub->OnClickPoster(tapped); };
}

static int CountEffects(const BeltItem_R39& belt) { return belt.GetBuffData(/*includeRuneSet=*/true, /*includeRune=*/true).Count(); }

void RosterSuperStarBeltController::ShowStats()
{
    Switch(objStats, isStatsShown);
    Write(lblStatsButton,
        isStatsShown ? ZQXLocalization::Get("!!R39_BELT_BTN_STATS_HIDE")
                     : ZQXLocalization::Fill("!!R39_BELT_BTN_STATS_SHOW", currentBeltEquipped ? CountEffects(*currentBeltEquipped) : 0));
    if (isStatsShown) Write(labelStats, StrapStatsInfo_R48::DescribeAll(*currentBeltEquipped));
}

void RosterSuperStarBeltController::OnChangeBeltStatsStateClicked()
{
    if (!currentBeltEquipped) return;
    isStatsShown = !isStatsShown;
    ShowStats();
}

// ---- Where it leads

static void OpenRunes(ScreenInfo info, RuneType type)
{
    if (Holdings()->GetRune(type).empty())
        return Tell(type == RuneType::Buff ? "!!R39_NOT_HAVE_PLATES_TOAST" : "!!R39_NOT_HAVE_SKILL_RUNE_TOAST");
    UIManager::Instance()->QueuePush("frontEnd_rune_inventory", New<ScreenInfo>(std::move(info)));
}

void RosterSuperStarBeltController::OnOpenBeltInventoryClicked()
{
    if (Holdings()->allBelts.empty()) return Tell("!!R39_NOT_HAVE_STRAPS_TOAST");
    UIManager::Instance()->QueuePush("frontEnd_belt_inventory", New<ScreenInfo>(ScreenInfo{{"currentWrestler", currentWrestler},
                                                                    {"Roster_Belt_Ctl_Key", Ref<RosterSuperStarBeltController>(this)}}));
}

void RosterSuperStarBeltController::OnClickPlates()
{
    OpenRunes({{Inventory::BELT_KEY, currentBeltEquipped}, {Inventory::ROSTER_BELT_CTL_KEY, Ref<RosterSuperStarBeltController>(this)}},
        RuneType::Buff);
}

void RosterSuperStarBeltController::OnClickSkillRunes()
{
    OpenRunes({{Inventory::BELT_KEY, currentBeltEquipped}, {Inventory::ROSTER_BELT_CTL_KEY, Ref<RosterSuperStarBeltController>(this)},
                  {Inventory::INVENTORY_TYPE_KEY, Inventory::INVENTORY_TYPE::SKILL_RUNE}},
        RuneType::Skill);
}

void RosterSuperStarBeltController::OnTapSlot(Ref<BeltSlotTileController_R39> tile)
{
    const Ptr<BeltSlot_R39>& slot = tile->SlotData();
    const bool isSkill = slot->Data && slot->Data->Type == BeltSlotData::BeltSlotType::Skill;
    OpenRunes({{Inventory::BELT_KEY, currentBeltEquipped}, {Inventory::BELT_SLOT_KEY, slot},
                  {Inventory::ROSTER_BELT_CTL_KEY, Ref<RosterSuperStarBeltController>(this)}},
        isSkill ? RuneType::Skill : RuneType::Buff);
}

void RosterSuperStarBeltController::OnClickClose()
{
    if (const Ref<RosterSuperstarHubController> hub = Hub()) hub->OnCloseTitlesScreen();
}

void RosterSuperStarBeltController::OnTapQuestionMark() { BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Overview); }
