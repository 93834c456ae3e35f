#include "items/posters/MomentPosterTileScript_R57.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "items/EquipmentRequests.h"
#include "items/posters/MomentPosterInventoryController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/VFXUpStarController.h"
#include "net/TFServerOp.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/BadgeScript_R51.h"
#include "ui/effects/VFXManager.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Mode = MomentPosterTileMode;

DESCRIBE(MomentPosterTileScript_R57)
{
    FIELDS(posterArt, topBackground, bottomBackground, tokenIcon, rarityLabel, greyRarityLabel, levelLabel, classLabel, maxLevelLabel)
    FIELDS(tokensHeld, tokensRequired, superstarsQualified, superstarsRequired, raritySection, bottomLeftSection, tokenSection)
    FIELDS(superstarSection, unlockButton, shine, greyOverlays, newBadge, idleAnchor, unlockAnchor, arrowAnchor, rarityUpAnchor)
    OPTIONAL_FIELDS(activationSound)
    BUTTONS(OnClickItem, OnClickUnlock)
}

// ---- Filling

void MomentPosterTileScript_R57::Populate(const Ptr<MomentPosterItem>& poster, const Ref<MomentPosterInventoryController_R57>& inventory,
    Mode mode, const Ptr<WrestlerItem>& superstar)
{
    specificWrestlerItem = superstar;
    _momentPosterTileMode = mode;
    SetGrey(false);
    if (poster) {
        controller = inventory;
        momentPosterItem = poster;
        ShowPosterData();
        ShowState();
    }
    if (!momentPosterItem) return;

    Switch(maxLevelLabel, mode == Mode::EvolveTab);
    if (mode == Mode::EvolveTab && momentPosterItem->RarityData) {
        Write(maxLevelLabel, ZQXLocalization::Fill("!!R57_MOMENT_POSTER_TITLE_MAXLEVEL", momentPosterItem->RarityData->MaxLevel));
        UpdateActiveUI();
    }
    PopulateBadge();
    if (mode == Mode::PosterBoostIcon || mode == Mode::UnlockPosterPopup) ShowOnlyTheCard(mode == Mode::UnlockPosterPopup);
}

void MomentPosterTileScript_R57::RefreshOnFocus()
{
    if (!momentPosterItem) return;
    ShowState();
    PopulateBadge();
}

void MomentPosterTileScript_R57::ShowPosterData()
{
    const MomentPosterItem& poster = *momentPosterItem;
    if (posterArt && !poster.PosterData->IconTexture.empty()) {
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(poster.PosterData->IconTexture, posterArt);
        posterArt->SetComponentEnabled(true);
    }
    if (poster.TierData) {
        Write(classLabel, ZQXLocalization::Get(poster.TierData->Name));
        Color tierColor;
        for (const Ref<Image>& background : {topBackground, bottomBackground})
            if (background && Color::TryParse(poster.TierData->HexColor, tierColor)) background->SetColor(tierColor);
    }
    SetRarityText(poster.Rarity);
    Write(greyRarityLabel, Grouped(poster.Rarity));
    ShowLevel(poster.Level);
}

void MomentPosterTileScript_R57::SetRarityText(int rarity) { Write(rarityLabel, Grouped(rarity)); }
void MomentPosterTileScript_R57::ShowLevel(int level) { Write(levelLabel, ZQXLocalization::Fill("!!PERK_TIER", level)); }

void MomentPosterTileScript_R57::UpdateVfxLevelUpPoster()
{
    ShowLevel(momentPosterItem->previousLevel);
    StartRoutine(ShowLevelAfter(0.7f));
}

Routine MomentPosterTileScript_R57::ShowLevelAfter(float seconds)
{
    co_await Seconds(seconds);
    ShowLevel(momentPosterItem->Level);
}

void MomentPosterTileScript_R57::ShowOnlyTheCard(bool withLabels)
{
    Switch(raritySection, withLabels);
    Switch(levelLabel, withLabels);
    Switch(classLabel, withLabels);
    Switch(newBadge, false);
    for (const Ref<SceneObject>& part : {bottomLeftSection, rarityUpAnchor, arrowAnchor, idleAnchor, unlockAnchor, shine})
        Switch(part, false);
    SetGrey(false);
}

// ---- Faces

void MomentPosterTileScript_R57::SetGrey(bool grey)
{
    for (const Ref<SceneObject>& overlay : greyOverlays) Switch(overlay, grey);
}

void MomentPosterTileScript_R57::UpdateActiveUI()
{
    for (const Ref<SceneObject>& part : {bottomLeftSection, idleAnchor, shine}) Switch(part, false);
    Empty(idleAnchor);
    Empty(unlockAnchor);
    SetGrey(false);
}

// "2 /5": red and larger while it is too little.
static void WriteProgress(const Ref<Text>& heldLabel, int64_t held, const Ref<Text>& requiredLabel, int64_t required)
{
    if (!heldLabel || !requiredLabel) return;
    const Color red{1, 0.45f, 0.45f, 1}, green{0.44f, 0.88f, 0.56f, 1};
    const bool isShort = held < required;
    heldLabel->SetText(Grouped(held));
    heldLabel->SetColor(isShort ? red : green);
    heldLabel->SetFontSize(isShort ? 34 : 30);
    requiredLabel->SetText(ZQXLocalization::Fill("!!R57_REQUIRED_NUMBER", required));
    requiredLabel->SetColor(isShort ? Color() : green);
}

void MomentPosterTileScript_R57::ShowState()
{
    const MomentPosterItem& poster = *momentPosterItem;
    const MomentPosterState state = poster.State();
    UpdateActiveUI();
    Switch(levelLabel, state != MomentPosterState::ReadyToUnlock); // the button glows over it
    if (state == MomentPosterState::Active) return;

    const bool isUnlocked = state == MomentPosterState::InActive;
    const bool invitesToActivate = isUnlocked && poster.ReadyToActive();
    Switch(bottomLeftSection, true);
    Switch(superstarSection, isUnlocked);
    Switch(tokenSection, state == MomentPosterState::Locked);
    Switch(unlockButton, state == MomentPosterState::ReadyToUnlock);
    Switch(tokenIcon, !isUnlocked);
    Switch(idleAnchor, invitesToActivate);
    Switch(shine, invitesToActivate);
    SetGrey(!invitesToActivate);

    if (isUnlocked)
        WriteProgress(superstarsQualified, poster.NumberQualifiedWrestler(), superstarsRequired, poster.NumberWrestlerRequire());
    else ShowTokenIcon();
    if (state == MomentPosterState::Locked) WriteProgress(tokensHeld, poster.TokenPlayerHas(), tokensRequired, poster.TokenAmount());
    if (state == MomentPosterState::ReadyToUnlock) VFXManager::ReplaceAt(unlockAnchor, "R57/FX_PulseGlow");
    if (invitesToActivate) VFXManager::ReplaceAt(idleAnchor, "R57/FX_ActivePoster_Idle");
}

void MomentPosterTileScript_R57::ShowTokenIcon()
{
    const Ptr<CurrencyData> token = CurrencyDataManager::Instance().GetCurrencyData(momentPosterItem->TokenID());
    if (tokenIcon && token && !token->IconTexture.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(token->IconTexture, tokenIcon);
}

void MomentPosterTileScript_R57::PopulateBadge()
{
    const MomentPosterItem& poster = *momentPosterItem;
    Empty(arrowAnchor);
    const Ref<SceneObject> arrow = TakesTaps() && poster.CanLevelUp() ? VFXManager::ReplaceAt(arrowAnchor, "R57/FX_UpArrow") : nullptr;
    if (const Ref<Animator> animator = arrow ? arrow->GetComponent<Animator>() : nullptr) animator->Play("AN_UpArrow");

    Switch(newBadge, poster.ShouldShowNewBadge());
    if (newBadge) newBadge->ShowNewText();

    if (_momentPosterTileMode != Mode::Inventory && _momentPosterTileMode != Mode::SSManageScreen) return;
    Empty(rarityUpAnchor);
    const Ref<SceneObject> star = poster.ShouldShowRarityUpBadge() ? VFXManager::ReplaceAt(rarityUpAnchor, "R57/FX_UpStar") : nullptr;
    if (const Ref<VFXUpStarController> counter = star ? star->GetComponent<VFXUpStarController>() : nullptr)
        counter->SetRarityText(std::to_string(BadgingSystemManager_R48::Instance()->GetMomentPosterRarityBadge(poster.ID)));
}

// ---- Taps

bool MomentPosterTileScript_R57::TakesTaps() const
{
    const Mode mode = _momentPosterTileMode;
    return momentPosterItem && (mode == Mode::Inventory || mode == Mode::SSManageScreen || mode == Mode::BoostedBenefitTooltip);
}

void MomentPosterTileScript_R57::OnClickItem()
{
    if (!TakesTaps()) return;
    PlayerInfoScript::Resources().currentMomentPosterItem = momentPosterItem;
    if (momentPosterItem->ReadyToActive()) Activate();
    else if (momentPosterItem->IsReadyToUnlock()) OnClickUnlock();
    else if (specificWrestlerItem || _momentPosterTileMode == Mode::Inventory) OpenDetails();
    momentPosterItem->DisableNewBadge(/*shouldSaveDataToLocal*/ true);
}

void MomentPosterTileScript_R57::Activate()
{
    VFXManager::ReplaceAt(idleAnchor, "R57/FX_ActivePoster_Impact");
    momentPosterItem->ActiveMomentPoster();
    PlaySound(activationSound);
    if (BadgingSystemManager_R48::HasInstance()) BadgingSystemManager_R48::Instance()->SetRarityForMomentPoster(*momentPosterItem, true);
    StartRoutine(OpenDetailsAfter(0.4f));
}

Routine MomentPosterTileScript_R57::OpenDetailsAfter(float seconds)
{
    co_await Seconds(seconds);
    OpenDetails();
}

void MomentPosterTileScript_R57::GetPosterSortType()
{
    if (!controller) return;
    posterFilterType = controller->mSelectFilterType;
    isDecendingSort = controller->isDecendingSort;
}

void MomentPosterTileScript_R57::OpenDetails()
{
    GetPosterSortType();
    const Ptr<WrestlerItem> superstar = _momentPosterTileMode == Mode::Inventory ? nullptr : specificWrestlerItem;
    UIManager::Instance()->QueuePush("momentPoster_Detail_Popup",
        New<ScreenInfo>(ScreenInfo{{"moment_Poster_Info", momentPosterItem}, {"moment_Poster_Sort_Type", posterFilterType},
            {"decending_Sort", isDecendingSort}, {"specific_wrestler", superstar}}));
    if (const Ref<UIToolTipController> tooltip = UIToolTipController::Instance(); tooltip && tooltip->IsActive()) tooltip->OnClickClose();
}

void MomentPosterTileScript_R57::OnClickUnlock()
{
    if (!TakesTaps() || momentPosterItem->IsUnlocked() || isRequestingServer) return;
    isRequestingServer = true;
    PlayerInfoScript::Resources().shouldCheckAutoConvertMomentToken = true;
    m_unlockingID = momentPosterItem->ID;
    Multiplayer::UnlockMomentPoster(m_unlockingID, Bind(this, &MomentPosterTileScript_R57::OnUnlockAnswered))->AlsoIfLost()->Execute();
}

// The server's message has unlocked the poster by now. It is looked up again, since a new list may have replaced it meanwhile.
void MomentPosterTileScript_R57::OnUnlockAnswered(bool succeeded, const Value&)
{
    isRequestingServer = false;
    if (!succeeded && !SimplePopupController::Instance()->IsShowing()) Toast("!!SERVER_RESPONSE_COMMON"); // no reason was told
    const Ptr<MomentPosterItem> poster =
        PlayerInfoScript::Resources().MomentPosters.Find([this](const Ptr<MomentPosterItem>& owned) { return owned->ID == m_unlockingID; });
    if (!succeeded || !poster) return;
    UIManager::Instance()->QueuePush("frontEnd_unlock_moment_poster_popup_r57",
        New<ScreenInfo>(ScreenInfo{{"MomentPosterItem", poster}, {"PosterInventoryController", controller}}));
}
