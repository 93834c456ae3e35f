#include "items/posters/MomentPosterPopups.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/posters/MomentPosterInventoryController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "ui/effects/VFXManager.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MomentPosterTutorialPopupController)
{
    TEMPLATE("Prefabs/frontEnd_moment_poster_tutorial_popup_r57");
    FIELDS(slideTitles, slideContents, slidePictures)
    OPTIONAL_FIELDS(clickButton)
    BUTTONS(OnClickOkButton)
}
DESCRIBE(UIFreeMomentPoster_R57)
{
    TEMPLATE("Prefabs/free_moment_poster_popup_r57");
    FIELDS(parrentVfxClaim, parrentVfxIdles)
    OPTIONAL_FIELDS(animator)
    BUTTONS(OnClickBackground)
}
DESCRIBE(UI_Unlock_MomentPoster_Popup_Controller_R57)
{
    TEMPLATE("Prefabs/frontEnd_unlock_moment_poster_popup_r57");
    FIELDS(parrentVfxUnlock, posterNameTxt, posterTileScript_R57)
    BUTTONS(OnClickOK)
}

// ---- The first visit

void MomentPosterTutorialPopupController::LoadContentText()
{
    for (int slide = 0; slide < slideTitles.Count(); ++slide) {
        const std::string number = std::to_string(slide + 1);
        Write(slideTitles[size_t(slide)], ZQXLocalization::Get("!!R57_MOMENT_POSTER_TUTORIAL_TITLE" + number));
        Write(slideContents[size_t(slide)], ZQXLocalization::Get("!!R57_MOMENT_POSTER_TUTORIAL_CONTENT" + number));
    }
}
void MomentPosterTutorialPopupController::LoadBackgroundImage()
{
    for (int slide = 0; slide < slidePictures.Count(); ++slide)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(
            "UI/R57/Tutorial/R57_Moment_Poster_Intro_" + std::to_string(slide + 1), slidePictures[size_t(slide)]);
}
void MomentPosterTutorialPopupController::SetTitle(int) { Write(title, ZQXLocalization::Get("!!R57_MOMENT_POSTER_TUTORIAL_TITLE")); }

void MomentPosterTutorialPopupController::OnClickOkButton()
{
    PlaySound(clickButton);
    CloseScreen();
    UIManager::Instance()->QueuePush("free_moment_poster_popup_r57");
}

Routine UIFreeMomentPoster_R57::PlayEffects()
{
    constexpr float timePlayClaimVFX = 5;
    co_await Seconds(0.5);
    const Ref<VFXManager> effects = VFXManager::Instance();
    const auto placeOf = [](const Ref<SceneObject>& anchor) { return anchor->GetTransform().GetPosition(); };
    if (effects) effects->PlayInCanvas("R57/FX_FreeMomentPoster_Claim", parrentVfxClaim, timePlayClaimVFX, placeOf(parrentVfxClaim), {});
    for (const Ref<Animator>& each : animator) each->SetComponentEnabled(true);
    co_await Seconds(1);
    for (const Ref<SceneObject>& anchor : parrentVfxIdles)
        if (effects) effects->PlayInCanvas("R57/FX_NewMomentPoster_Idle", anchor, 0, placeOf(anchor), {}, /*isAutoDestroy*/ false);
    co_await Seconds(2);
    if (!IsClosing()) CloseScreen();
}

// ---- A new poster

Routine UI_Unlock_MomentPoster_Popup_Controller_R57::PushRoutine(Ptr<ScreenInfo> info)
{
    momentPosterItem = info->Get<Ptr<MomentPosterItem>>("MomentPosterItem");
    posterInventoryController = info->TryGet<Ref<MomentPosterInventoryController_R57>>("PosterInventoryController");
    Write(posterNameTxt, ZQXLocalization::Fill("!!R57_POSTER_NAME_UNLOCKED", momentPosterItem->DisplayName()));
    posterTileScript_R57->Populate(momentPosterItem, nullptr, MomentPosterTileMode::UnlockPosterPopup);
    StartRoutine(PlayEffects());
    co_await UIScreen::PushRoutine(info);
}

Routine UI_Unlock_MomentPoster_Popup_Controller_R57::PlayEffects()
{
    Switch(parrentVfxUnlock, true);
    co_await Seconds(0.25);
    if (const Ref<VFXManager> effects = VFXManager::Instance())
        effects->PlayInCanvas("R57/FX_PosterUnlock_New", parrentVfxUnlock, 2, parrentVfxUnlock->GetTransform().GetPosition(), {});
    co_await Seconds(0.25);
    Switch(posterTileScript_R57, true);
}

void UI_Unlock_MomentPoster_Popup_Controller_R57::OnClickOK()
{
    CloseScreen();
    const Ptr<ScreenInfo> info = New<ScreenInfo>(ScreenInfo{{"moment_Poster_Info", momentPosterItem}});
    if (posterInventoryController) {
        info->Add("moment_Poster_Sort_Type", posterInventoryController->mSelectFilterType);
        info->Add("decending_Sort", posterInventoryController->isDecendingSort);
    }
    UIManager::Instance()->QueuePush("momentPoster_Detail_Popup", info);
}
