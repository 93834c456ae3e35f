#include "items/belts/RosterSuperStarBeltController.h"

#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltRuneWelcomePopupController_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BeltSlotTileController_R39.h"
#include "items/belts/ButtonSpriteController_R39.h"
#include "items/belts/plates/NonBuffRuneEffectTile_R39.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterSuperStarBeltController)
{
    TEMPLATE("Prefabs/Belts/Superstar");
    FIELDS(objNonSSBelt, objSSBeltData, labelBeltEquip, beltItemDisplay, slotParent, slotTemplate, beltBonusTile, setBonusesTile, bonuses)
    OPTIONAL_FIELDS(objSkillRuneButton, mCurrentPosterSpawnRoot, lblStatsButton, imgStrapButton, imgPlateButton, imgSkillRuneButton,
        mBadgeBeltButton, mBadgeRuneButton, mBadgeSkillRuneButton, beltCurrencyCtrl, runeCurrencyCtrl, FxEpic, FxLegendary, FxUltimate,
        FxMythic)
    BUTTONS(OnOpenBeltInventoryClicked, OnClickPlates, OnClickSkillRunes, OnClickClose, OnTapQuestionMark, OnBeltCurrencyClicked,
        OnRuneCurrencyClicked)
}

static const Ptr<BeltRuneManager_R39>& Holdings() { return BeltRuneManager_R39::GetBeltRuneManager(); }
using Badge = BeltRuneBadge_R39;

Ref<RosterSuperstarHubController> RosterSuperStarBeltController::scr() const { return FindOnStack<RosterSuperstarHubController>(); }

// ---- What it shows

void RosterSuperStarBeltController::Populate()
{
    BeltRuneManager_R39::SetTutorialActived(BeltTutorial::Intro_Light);
    if (BeltRuneManager_R39::ShouldShowTutorial(BeltTutorial::Intro)) BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Intro);
    const Ref<RosterSuperstarHubController> hub = scr();
    if (!hub || !hub->CURRENT_WRESTLER()) return GetObject().SetActive(false);
    currentWrestler = hub->CURRENT_WRESTLER();
    ShowPoster();
    ShowButtons();

    const bool mayWear = BeltRuneManager_R39::isSsCanEquipBelt(*currentWrestler);
    currentBeltEquipped = mayWear ? Holdings()->GetSsBelt(*currentWrestler) : nullptr;
    ssBeltState = !mayWear              ? SsBeltState::FeatureGateLimited
                  : currentBeltEquipped ? SsBeltState::BeltEquipped
                                        : SsBeltState::NoBeltEquipped;
    for (const Ref<BeltRuneCurrencyController_R39>& currency : {beltCurrencyCtrl, runeCurrencyCtrl})
        if (currency) currency->RefreshUi();

    Switch(objSSBeltData, ssBeltState == SsBeltState::BeltEquipped);
    Switch(objNonSSBelt, ssBeltState != SsBeltState::BeltEquipped);
    Write(labelBeltEquip, mayWear ? ZQXLocalization::Get("!!R39_SS_NO_BELT_EQUIP")
                                  : ZQXLocalization::Fill("!!R39_SS_STAR_REQUIREMENT", MiscParams::Instance().MinSSStarCanEquipBelt));
    // Places for skill runes lead to them as well.
    const Ptr<BeltRarityData> rarity = currentBeltEquipped ? currentBeltEquipped->BeltRarityData() : nullptr;
    Switch(objSkillRuneButton, !MiscParams::Instance().IsHideSkillRune && !(rarity && rarity->AvailableSkillSlot > 0));
    UpdateBeltVFX();
    if (currentBeltEquipped) ShowBelt();
}

// What the player has none of looks so.
void RosterSuperStarBeltController::ShowButtons()
{
    const auto show = [](const Ref<ButtonSpriteController_R39>& button, bool hasSome) {
        if (button) button->UpdateButtonSprite(hasSome);
    };
    show(imgStrapButton, !Holdings()->allBelts.empty());
    show(imgPlateButton, !Holdings()->buffRuneDict.empty());
    show(imgSkillRuneButton, !Holdings()->skillRuneDict.empty());
    const List<std::string> id = {std::string(currentWrestler->Form->ID)};
    Switch(mBadgeBeltButton, Badge::ShouldShow(Badge::Location::BeltButton, id));
    Switch(mBadgeRuneButton, Badge::ShouldShow(Badge::Location::RuneButton, id));
    Switch(mBadgeSkillRuneButton, Badge::ShouldShow(Badge::Location::SkillRuneButton, id));
}

static int CountEffects(const BeltItem_R39& belt)
{
    int count = bool(belt.beltBonus) + belt.RuneSets.Count();
    for (const Ptr<RuneItem_R39>& rune : belt.GetRuneItems())
        if (rune->data) count += rune->data->GetBuffDatas(rune->Level, rune->Type, rune->ID).Count();
    return count;
}

void RosterSuperStarBeltController::ShowBelt()
{
    beltItemDisplay->Populate(currentBeltEquipped, nullptr);
    beltItemDisplay->onRuneClicked = Bind(this, &RosterSuperStarBeltController::OnBuffRuneClicked);
    Switch(bonuses, NonBuffRuneEffectTile_R39::ShowBonuses(*currentBeltEquipped, beltBonusTile, setBonusesTile));
    Empty(slotParent);
    for (const Ptr<BeltSlot_R39>& slot : currentBeltEquipped->Slots)
        Instantiate(slotTemplate, slotParent)
            ->GetComponent<BeltSlotTileController_R39>()
            ->Populate(slot, Badge::ShouldShow(Badge::Location::BeltSlot, {currentBeltEquipped->WresterID, slot->SlotID}),
                Bind(this, &RosterSuperStarBeltController::OnTapSlot));
    Write(lblStatsButton, ZQXLocalization::Fill("!!R39_BELT_BTN_STATS_SHOW", CountEffects(*currentBeltEquipped)));
}

void RosterSuperStarBeltController::ShowBeltItself(bool shown)
{
    Switch(beltItemDisplay, shown);
    Switch(slotParent, shown);
    Switch(bonuses, shown && currentBeltEquipped && (currentBeltEquipped->beltBonus || !currentBeltEquipped->RuneSets.empty()));
}

void RosterSuperStarBeltController::UpdateBeltVFX()
{
    const Ptr<BeltRarityData> row = currentBeltEquipped ? currentBeltEquipped->BeltRarityData() : nullptr;
    const BeltRarity rarity = row ? row->beltRarity : BeltRarity::Common;
    Switch(FxEpic, rarity == BeltRarity::Epic);
    Switch(FxLegendary, rarity == BeltRarity::Legendary);
    Switch(FxUltimate, rarity == BeltRarity::Ultimate);
    Switch(FxMythic, rarity == BeltRarity::Mythic);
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
        tile->OnClickCallback = Bind(this, &RosterSuperStarBeltController::OnClickPoster);
}

void RosterSuperStarBeltController::OnClickPoster(Ref<PosterTileScript> tile)
{
    const Ref<RosterSuperstarHubController> hub = scr();
    if (hub && UIManager::Instance()->TopScreen() == Ref<UIScreen>(hub)) hub->OnClickPoster(tile);
}

// ---- Where it leads

using Inventory = RuneInventoryScreen_R39;

void RosterSuperStarBeltController::OpenRunes(RuneType type, int slotId)
{
    const bool isSkill = type == RuneType::Skill;
    if (Holdings()->GetRune(type).empty()) return Toast(isSkill ? "!!R39_NOT_HAVE_SKILL_RUNE_TOAST" : "!!R39_NOT_HAVE_PLATES_TOAST");
    if (slotId >= 1 && ssBeltState != SsBeltState::BeltEquipped) return;
    const Ref<RosterSuperStarBeltController> self = this;
    ScreenInfo info{
        {Inventory::BELT_KEY, currentBeltEquipped}, {Inventory::ROSTER_BELT_CTL_KEY, self}, {"currentWrestler", currentWrestler}};
    if (slotId >= 1) info.Add(Inventory::BELT_SLOT_KEY, currentBeltEquipped->GetBeltItemInSlot(std::to_string(slotId)));
    else info.Add(Inventory::INVENTORY_TYPE_KEY, isSkill ? Inventory::INVENTORY_TYPE::SKILL_RUNE : Inventory::INVENTORY_TYPE::BUFF_RUNE);
    UIManager::Instance()->QueuePush("frontEnd_rune_inventory", New<ScreenInfo>(std::move(info)));
}

void RosterSuperStarBeltController::OnClickPlates() { OnBuffRuneClicked(0); }
void RosterSuperStarBeltController::OnBuffRuneClicked(int slotId) { OpenRunes(RuneType::Buff, slotId); }
void RosterSuperStarBeltController::OnSkillRuneClicked(int slotId) { OpenRunes(RuneType::Skill, slotId); }

void RosterSuperStarBeltController::OnTapSlot(Ref<BeltSlotTileController_R39> tile)
{
    const Ptr<BeltSlot_R39>& slot = tile->SlotData();
    if (slot->Data && slot->Data->Type == BeltSlotData::BeltSlotType::Skill) OnSkillRuneClicked(slot->SlotIndex);
    else OnBuffRuneClicked(slot->SlotIndex);
}

void RosterSuperStarBeltController::OnOpenBeltInventoryClicked()
{
    if (Holdings()->allBelts.empty()) return Toast("!!R39_NOT_HAVE_STRAPS_TOAST");
    UIManager::Instance()->QueuePush("frontEnd_belt_inventory", New<ScreenInfo>(ScreenInfo{{"currentWrestler", currentWrestler},
                                                                    {"Roster_Belt_Ctl_Key", Ref<RosterSuperStarBeltController>(this)}}));
}

void RosterSuperStarBeltController::OnBeltCurrencyClicked()
{
    BeltRuneManager_R39::OnShowTooltipBeltCurrencyClicked(&beltCurrencyCtrl->GetObject());
}
void RosterSuperStarBeltController::OnRuneCurrencyClicked()
{
    BeltRuneManager_R39::OnShowTooltipRuneCurrencyClicked(&runeCurrencyCtrl->GetObject());
}

void RosterSuperStarBeltController::OnClickClose()
{
    if (const Ref<RosterSuperstarHubController> hub = scr()) hub->OnCloseTitlesScreen();
}

void RosterSuperStarBeltController::OnTapQuestionMark() { BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Overview); }
