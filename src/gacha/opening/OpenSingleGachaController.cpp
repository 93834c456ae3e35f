/*
 * Stages the opening of one package, from its spawning to the moment the player can leave.
 * Populate stores the reward and the mode, resets the stage and spawns a package, which then
 * drives the rest through the observer callbacks: idle, taps, reveal, extra information. Those
 * callbacks move the camera and play sounds, and in X1 mode they also manage the Skip and OK
 * buttons. A press on Skip takes an input lock, held until the extra information is revealed, the
 * stage is cleared or the component is disabled.
 */
#include "gacha/opening/OpenSingleGachaController.h"

#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "gacha/opening/AnimatorExtension.h"
#include "gacha/opening/CardPackController.h"
#include "gacha/opening/GachaClickArea.h"
#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/GuideTextController.h"
#include "gacha/opening/StarBoxViewController.h"
#include "gacha/opening/TopScrollBarController.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/RewardEntry.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kUntilSkip = 1.4f; // seconds
static constexpr Vector3 kRevealPosition{0, 0.61f, 1.902f}, kRevealAngles{0, 180, 0};

DESCRIBE(OpenSingleGachaController)
{
    FIELDS(GachaCamera, GachaCameraAnimator, CardPackageSpawnPoint, CardPackagePrefab, TopScrollBar, CardPackageTappingArea, GuideText,
        BottomBar, ButtonSkip, ButtonSkip_Show, ButtonSkip_Hide, ButtonOK, ButtonOK_Show, ButtonOK_Hide, RemainingCardAmountView)
    OPTIONAL_FIELDS(CardPackageIdleSound, TapOnScreen1Star, TapOnScreen2Star, TapOnScreen3Star)
    BUTTONS(OnButtonSkipClick, OnButtonOKClick)
}

// ---- A package

void OpenSingleGachaController::Populate(const List<Ptr<RewardEntry>>& possible, const RewardItem& reward,
    const Ref<SceneObject>& spawnPoint, Vector3 rotation, OpenGachaMode mode)
{
    if (mode == OpenGachaMode::X1) Switch(RemainingCardAmountView, false);
    // Cleared before spawning, because SpawnPackage can return early; a press on Skip then finds
    // null instead of the previous package.
    CurrentCardPackageController = nullptr;
    CurrentRewardItem = reward;
    AllPossibleRewardItems = possible;
    // IsDataReady needs a non-empty list, so without this a reward that comes without
    // possibilities would fail the check in SpawnPackage.
    if (possible.empty() && reward.MainRewardEntry) AllPossibleRewardItems.Add(reward.MainRewardEntry); // at least that
    GachaMode = mode;

    Switch(CardPackageSpawnPoint, true);
    Empty(CardPackageSpawnPoint);
    for (const Ref<SceneObject>& part : {CardPackageTappingArea, TopScrollBar, GuideText, BottomBar}) Switch(part, true);
    // A timer left from the package before could otherwise bring Skip back after the next line has
    // hidden it.
    m_skip.Stop();
    Switch(ButtonSkip, false);
    Switch(ButtonOK, false);
    // Has to follow the assignments above: SpawnPackage reads CurrentRewardItem,
    // AllPossibleRewardItems and GachaMode.
    SpawnPackage(spawnPoint ? spawnPoint : CardPackageSpawnPoint, rotation);
    // StopCamera turns the animator off during a reveal, so the next package has to turn it on
    // again.
    GachaCameraAnimator->SetComponentEnabled(true);
    IsGachaTapping = true;
}

// The package has the same size wherever it appears.
void OpenSingleGachaController::SpawnPackage(const Ref<SceneObject>& spawnPoint, Vector3 rotation)
{
    const Ref<SceneObject> object = Instantiate(CardPackagePrefab, spawnPoint);
    Transform& place = object->GetTransform();
    const Vector3 own = spawnPoint->GetTransform().GetWorldScale(), usual = CardPackageSpawnPoint->GetTransform().GetWorldScale();
    place.SetLocalPosition({});
    place.SetLocalEulerAngles(rotation);
    // Cancels the scale of the holder. With a world scale of 0.5 at the holder and 1 at the usual
    // place, the local scale becomes 2, and 0.5 * 2 gives 1 again. At the usual place itself the
    // ratio is 1. The holder's x and y scale must not be zero.
    place.SetLocalScale({usual.x / own.x, usual.y / own.y, 1});

    const Ref<CardPackController> package = object->GetComponent<CardPackController>();
    if (!package || !IsDataReady()) return LogError("A package has nothing in it.");
    package->Populate(CurrentRewardItem, GachaMode);
    package->Subscribe(this);
    // Taps reach the package through the click area until DidRevealExtraInformation unsubscribes
    // it. The scroll bar and the star box listen to the package instead.
    if (const Ref<GachaClickArea>& area = GachaClickArea::Instance()) area->Subscribe(package);
    if (const Ref<TopScrollBarController>& band = TopScrollBarController::Instance()) package->Subscribe(band);
    if (const Ref<StarBoxViewController>& stars = StarBoxViewController::Instance()) package->Subscribe(stars);
    package->timeOutDelegate = GuideTextController::Instance();
    // Set last, so a non-null value means a package that has been populated and wired.
    CurrentCardPackageController = package;
}

// Gives up the skip lock and the timer along with the objects, so clearing the stage in the middle
// of a skipped reveal does not leave input locked.
void OpenSingleGachaController::DisableSingleGacha()
{
    ReleaseSkipLock();
    m_skip.Stop();
    Switch(CardPackageSpawnPoint, true);
    Empty(CardPackageSpawnPoint);
    for (const Ref<SceneObject>& part : {CardPackageTappingArea, GuideText, BottomBar}) Switch(part, false);
}

void OpenSingleGachaController::DisableOnlyCardPackageEffect()
{
    if (CurrentCardPackageController) CurrentCardPackageController->DisableOnlyCardPackageEffect();
}

void OpenSingleGachaController::HideCamera() { GachaCamera->SetComponentEnabled(false); }
void OpenSingleGachaController::StopCamera()
{
    // The animator goes off before the reset, or it could write its own position and scale over
    // it.
    GachaCameraAnimator->SetComponentEnabled(false);
    GachaCameraAnimator->GetTransform().SetLocalPosition({}); // it may have been in the middle of a shake
    GachaCameraAnimator->GetTransform().SetLocalScale({1, 1, 1});
}

// ---- What it does

void OpenSingleGachaController::OnCardPackageIdle(CardPackController&)
{
    PlaySound(CardPackageIdleSound);
    GachaCameraAnimator->Play("Cardpack_Camera_idleanim");
}

void OpenSingleGachaController::DidLoadCardPackageData(CardPackController& package)
{
    if (GachaMode == OpenGachaMode::X1 && !TutorialController::IsInFirstSteps()) m_skip = StartRoutine(ShowSkipLater(&package));
}

Routine OpenSingleGachaController::ShowSkipLater(Ref<CardPackController> package)
{
    co_await Seconds(kUntilSkip);
    // Checked after the wait, since the package may have gone or been revealed in the meantime.
    if (!package || package->IsDoneRevealSuperStar || package->isRevealCardPackageImmediately) co_return;
    Switch(ButtonSkip, true);
    PlayTween(ButtonSkip_Show);
}

void OpenSingleGachaController::DidChangeTheAmountOfTaps(CardPackController& package)
{
    // Indexed by the revealed stars, 0 to 3; no star and one star share the weakest shake.
    static constexpr const char* kShakes[] = {
        "Cardpack_Camera_shake_anim1", "Cardpack_Camera_shake_anim1", "Cardpack_Camera_shake_anim2", "Cardpack_Camera_shake_anim3"};
    const int stars = package.CurrentReavealStarAmount();
    // More than 3 stars would read past the table, so they get no shake, though they still get the
    // sound for three.
    if (package.CurrentTaps() > 0 && stars <= 3) GachaCameraAnimator->Play(kShakes[stars]);
    PlaySound(stars <= 1 ? TapOnScreen1Star : stars == 2 ? TapOnScreen2Star : TapOnScreen3Star);
}

void OpenSingleGachaController::RevealCardPackage(CardPackController& package)
{
    IsGachaTapping = false;
    const Ptr<RewardEntry>& entry = package.CurrentRewardEntry;
    const Ptr<RuneItem_R39> rune = entry && entry->ItemRewarded ? entry->ItemRewarded->RuneData : nullptr;
    const bool isSkillRune = rune && rune->Type == RuneType::Skill;
    const int stars = package.TotalStarAmount();
    // A skill rune gets the strongest move whatever its stars. Otherwise 3 stars give the same
    // move, 2 stars the middle one, and any other amount none, which stops the camera below.
    const char* move = isSkillRune || stars == 3 ? "Cardpack_reveal3_camera_anim" : stars == 2 ? "Cardpack_Camera_crackfull_anim" : nullptr;
    // Two or three stars also need CanShowRecruitSuperStarAnimation; a skill rune does not. The
    // move is played only while the animator is still on.
    if (!move || !(isSkillRune || CurrentRewardItem.CanShowRecruitSuperStarAnimation)) StopCamera();
    else if (GachaCameraAnimator->IsComponentEnabled()) GachaCameraAnimator->Play(move);
    if (GachaMode == OpenGachaMode::X1) HideSkip();
}

// With beginShowRecruitDisplay the reveal is not over yet: OK stays away, the tapping area goes
// off and the package keeps its place in the click area. Without it the player may leave, and the
// package stops receiving taps.
void OpenSingleGachaController::DidRevealExtraInformation(CardPackController& package, bool beginShowRecruitDisplay)
{
    StopCamera();
    ReleaseSkipLock();
    if (GachaMode == OpenGachaMode::X1) {
        HideSkip();
        if (!beginShowRecruitDisplay) ShowOK();
    }
    if (package.IsRevealNewSuperStar() && !beginShowRecruitDisplay) GachaCamera->SetComponentEnabled(true);
    Switch(CardPackageTappingArea, !beginShowRecruitDisplay);
    if (const Ref<GachaClickArea>& area = GachaClickArea::Instance(); area && !beginShowRecruitDisplay) area->UnSubscribe(&package);
}

void OpenSingleGachaController::DidRevealCardPackageImmediately(CardPackController&)
{
    AnimatorExtension::FinishCurrentPlayingAnimation(*GachaCameraAnimator);
    GachaCamera->GetTransform().SetLocalPosition(kRevealPosition);
    GachaCamera->GetTransform().SetLocalEulerAngles(kRevealAngles);
}

// ---- Buttons

void OpenSingleGachaController::HideSkip()
{
    // Covers a reveal that comes before the button has appeared; the check below then keeps the
    // hide tween from playing on a button that is off.
    m_skip.Stop();
    if (ButtonSkip && ButtonSkip->IsActiveItself()) PlayTween(ButtonSkip_Hide);
}

void OpenSingleGachaController::ReleaseSkipLock()
{
    // The flag is cleared as it is read, so calls from several places still give one Unlock for
    // each Lock.
    if (std::exchange(m_holdsSkipLock, false)) InputLock::Unlock();
}

void OpenSingleGachaController::ShowOK()
{
    Switch(ButtonOK, true);
    PlayTween(ButtonOK_Show);
    if (Delegate) Delegate->OnShowOKButton();
}

// Nothing else can be tapped until all of it is there.
void OpenSingleGachaController::OnButtonSkipClick()
{
    if (!CurrentCardPackageController || CurrentCardPackageController->isRevealCardPackageImmediately) return;
    // Locked before the reveal starts, so that a callback arriving during that call already finds
    // the lock to release.
    if (!std::exchange(m_holdsSkipLock, true)) InputLock::Lock();
    CurrentCardPackageController->RevealCardPackageImmediately(/*isClickSkipBtn=*/true);
    Switch(CardPackageTappingArea, false);
    Switch(GuideText, false);
    if (GachaMode == OpenGachaMode::X1) HideSkip();
}

void OpenSingleGachaController::OnButtonOKClick()
{
    DisableSingleGacha();
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) room->BackToLoot();
}
