#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "gacha/boxes/SBGActivityTrackerController.h"

class AudioClip;
class Image;
class InventoryItem;
class RectTransform;
class SBGMainController;
class Slider;
class Sprite;
class UITweenController;
class ZQXText;

// Where the open social box stands: its time, its level, who is there, what the player could pay, and news of others.
// The screen has two of them: one on top of the list, and one that comes over it once the player has scrolled down.
class SBGMainTopAreaController : public Component {
    COMPONENT(SBGMainTopAreaController, Component)
public:
    static constexpr float COUNTER_INTERVAL = 1, RESOURCE_BAR_DURATION = 1; // seconds
    static constexpr const char* PROGRESS_BAR_BG = "Bg";

    void Populate();
    void PopulateTopArea();
    void PopulateMiddleArea();
    void PopulateLtcUI();
    void UpdateDisplayAfterFilter();
    void DisplayCurrencyAmountOnProgressBar(int64_t amount, int64_t cost);
    void PlayFullAnimation();
    void ShowActivityTracker(const SBGActivityTrackerController::ActivityTrackerData& news);
    void InitImageItem(const std::string& itemID, int itemIndex); // -1: nothing of the box

    void OnActiveNumberClicked();
    void OnClickLTCTooltip();
    void OnClickInfo();
    void OnClickSBGProgress();
    void OnClickActivityTrackerBar();
    void OnClickViewBoost();
    void OnClickEventIcon();
    void OnClaimLevelUpBonuses();
    void OnClickSortOpen();
    void OnClickSortReverse();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    Ref<SBGMainController> sbgMain;
    Ref<Image> boxPicture, eventIcon;
    List<Ptr<Sprite>> eventIconTypeSprites; // 1: for all, 2: for one player, 3: for factions
    Ref<ZQXText> timerText, timerActivityLogText, boxLevelText, boxLevelProgressText, vaultID, levelBonusesText, activeNumber,
        lblBoostBadge;
    Ref<Image> boxLevelProgressFill;
    Ref<SceneObject> levelObj, levelBonusesObj, levelUpBonusEffectObj; // in place of the level while bonuses wait to be claimed
    Ref<UITweenController> particleLevelUpBonusesEffect;
    Ref<ZQXText> mSortTypeText;

    // News: with a picture, without one, or the time that is left.
    List<Ref<SceneObject>> objActivityTrackerType;
    Ref<ZQXText> lblActivityTrackerWithImage, lblActivityTrackerWithoutImage;
    Ref<Image> imgActivityTracker;
    Ref<UITweenController> caseTweener;
    Ref<SceneObject> shardObject;
    Ref<ZQXText> mutilplierValue, mutilplierValueBottom;

    // The currency of the box, next to the price of a pull.
    Ref<SceneObject> ResourceBar;
    Ref<Image> imgCurrency;
    Ref<ZQXText> txtCurrencyAmount, txtCurrencyTimesAmount;
    Ref<RectTransform> progressBar;
    Ref<SceneObject> FullEffectObj, vfxFullBar;
    Curve lerpCurve;
    Ptr<AudioClip> fullBarSound, loadingTrailSound, sfxBonusClaimActive;
    bool isMuteSoundBar = false;

private:
    void ShowTimeLeft();
    void ShowBoosts();
    void OnInventoryUpdated(bool success);
    void OnNews(const SBGActivityTrackerController::ActivityTrackerData& news) { StartRoutine(ShowNewsSoon(news)); }
    Routine ShowNewsSoon(SBGActivityTrackerController::ActivityTrackerData news);
    void StartBar();
    Routine FillBar(int64_t amount, int64_t cost);
    Routine PulseTimes();
    Ref<Image> GetBar() const;
    int64_t GetPrice() const;
    void OpenProgress(const char* flag);

    float timeCounter = 0;
    uint32_t _timeLeftTracker = 0;
    int64_t lastAmount = -1, currencyAmountTimes = 0;
    bool isInitLTCUI = false, isPopulateLTCDone = true, NeedRefresh = false;
    RoutineHandle CR_ResourceBarMove, m_pulse;
};
