#pragma once
#include "core/Singleton.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "gacha/opening/CardPackage.h"
#include "gacha/RewardItem.h"

class Animator;
class AudioClip;
class Camera;
class CardPackController;
class UITweenController;

// Hears when the player can leave a single pull.
class OpenSingleGachaControllerDelegate {
public:
    virtual ~OpenSingleGachaControllerDelegate() = default;
    virtual void OnShowOKButton() = 0;
};

// Opens one package: a single pull, or each card of many.
class OpenSingleGachaController : public Singleton<OpenSingleGachaController>, public ICardPackageObserver {
    COMPONENT(OpenSingleGachaController, Singleton<OpenSingleGachaController>)
public:
    // Without a spawn point the package appears in its usual place. The rotation is in degrees.
    void Populate(const List<Ptr<RewardEntry>>& possible, const RewardItem& reward, const Ref<SceneObject>& spawnPoint, Vector3 rotation,
        OpenGachaMode mode);
    void OnButtonSkipClick();
    void OnButtonOKClick();
    void DisableSingleGacha(); // clears the stage
    void DisableOnlyCardPackageEffect();
    void HideCamera();
    bool IsDataReady() const { return CurrentRewardItem.MainRewardEntry && !AllPossibleRewardItems.empty(); }

    void OnCardPackageIdle(CardPackController& package) override;
    void DidLoadCardPackageData(CardPackController& package) override;
    void DidChangeTheAmountOfTaps(CardPackController& package) override;
    void RevealCardPackage(CardPackController& package) override;
    void DidRevealExtraInformation(CardPackController& package, bool beginShowRecruitDisplay) override;
    void DidRevealCardPackageImmediately(CardPackController& package) override;

    void OnDisabled() override { ReleaseSkipLock(); }

    bool IsGachaTapping = true; // the player is meant to tap
    Ref<CardPackController> CurrentCardPackageController;
    List<Ptr<RewardEntry>> AllPossibleRewardItems;
    RewardItem CurrentRewardItem;
    OpenGachaMode GachaMode = OpenGachaMode::X1;
    Ref<OpenSingleGachaControllerDelegate> Delegate;

    // ---- Template
    Ref<Camera> GachaCamera;
    Ref<Animator> GachaCameraAnimator; // shakes and moves the view
    Ref<SceneObject> CardPackageSpawnPoint, CardPackagePrefab;
    Ref<SceneObject> TopScrollBar, CardPackageTappingArea, GuideText, BottomBar, ButtonSkip, ButtonOK, RemainingCardAmountView;
    Ref<UITweenController> ButtonSkip_Show, ButtonSkip_Hide, ButtonOK_Show, ButtonOK_Hide;
    Ptr<AudioClip> CardPackageIdleSound, TapOnScreen1Star, TapOnScreen2Star, TapOnScreen3Star;

private:
    void SpawnPackage(const Ref<SceneObject>& spawnPoint, Vector3 rotation);
    void HideSkip();
    void ReleaseSkipLock();
    Routine ShowSkipLater(Ref<CardPackController> package);
    void ShowOK();
    void StopCamera();

    RoutineHandle m_skip;
    bool m_holdsSkipLock = false;
};
