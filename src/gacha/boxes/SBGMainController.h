#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "gacha/boxes/SBGActivityTrackerController.h"
#include "gacha/boxes/SBGEventData.h"
#include "ui/stack/UIScreen.h"

#include <deque>

class AudioSource;
class Camera;
class CanvasGroup;
class Image;
class RectTransform;
class SBGEventDetailsDataResponse;
class SBGHomeScrollerController;
class SBGMainTopAreaController;
class SBGMainUnlockedItemAnimController;
class SBGProgressLevelItemEntry;
class ScrollView;
class Slider;
class SortTypeTileScript_r32;
class Sprite;
class ZQXText;

// The open social box: what it holds, and up to three buttons that draw from it. It shows what SBGManager knows of the box, and
// asks the server every few seconds what others have drawn.
//
// SBGMainPulls.cpp has prices and pulls, SBGMainLiveUpdates.cpp the changes, SBGMainFilter.cpp the choice of a tier.
class SBGMainController : public UIScreen {
    COMPONENT(SBGMainController, UIScreen)
public:
    static constexpr float COUNTER_INTERVAL = 1; // seconds
    // Places on this screen are measured for a canvas 576 units wide and 1024 high.
    static constexpr float kUnit = 768.0f / 576, kUsualHeight = 1024 * kUnit;

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnLostFocus() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    void Populate();
    void RePopulate();
    const Ptr<SBGEventData>& SelectedEventData();
    Ptr<Sprite> GetEventIcon() const;
    const Ref<Camera>& FrontEndUIParticleCamera(); // may be none
    void OnClickActivityTrackerBar();

    // ---- Pulls. Buttons have the slots 0, 1 and 2, from the left.

    int LTCPullOptionsCount() { return SelectedEventData()->LTCPullOptions.Count(); }
    int HCPullOptionsCount() { return SelectedEventData()->HCPullOptions.Count(); }
    int GetPullCount(int slot);           // never more than there is
    int GetPullDiscountPercent(int slot); // only of a full pull
    int GetPullCost(int slot);
    int GetPullCost(const SBGEventDetailsDataResponse& box, int slot);
    std::string GetPullOptionIcon(int slot);
    void PopulateCostIcons();
    void PopulateCostUI();
    void PopulateCostUI(const SBGEventDetailsDataResponse& box); // with its prices
    void HandlerFirstTimeOpenSBG();
    void PullButtonsUpdateDisplay();
    void EffectButton1(bool shown);
    void OnClickGachaPull(int slot);
    void HandleOnSBGPullBoxSuccess(const Value& result);

    // ---- What others do

    void UpdateDynamicCost(const Ptr<SBGEventDetailsDataResponse>& box);
    void AddSBGPoint(const Ptr<SBGEventDetailsDataResponse>& box);
    void BoxUpdatedCallback(bool success, const Value& reply);
    void ActiveDynamicCostAnim();
    void OnNews(const SBGActivityTrackerController::ActivityTrackerData& message); // a notice for the player's own gifts
    void ActiveItemOutAnim() { ShowDrawn(/*isClaimed*/ false); }
    void ActiveClaimedAnim() { ShowDrawn(/*isClaimed*/ true); }
    void ActiveItemUnlocked();
    void StopUnlockBottomEffect();

    // ---- The choice of a tier

    static inline Event<int> OnSetFilterType; // 0: all tiers
    int GetFilter() const { return mInventorySortFilterInd; }
    void OnClickSortOpen();
    void OnClickSortReverse();
    void OnClickSortOption(int index);

    Ref<SBGMainTopAreaController> topAreaControllers;                       // comes over the list once it was scrolled
    Ref<SBGHomeScrollerController> sBGHomeScroller, homeScrollerController; // the same list
    Ref<RectTransform> rect;
    bool IsShouldShowUnlockBottomEffect = false; // something was unlocked further down

private:
    enum Change { Claimed, Unlocked, ItemOut, kChanges }; // in the order in which they are looked for

    bool IsOnTop() const;
    void Tick(float frame);

    const SBGPullOption* FindOption(int slot);
    bool PaysWithLTC(int slot);
    void PlaceButton(int slot, float x);

    Routine ApplyLater(Ptr<SBGEventDetailsDataResponse> box);
    Routine Replenish();
    void AskForUpdate();
    void AdvanceTimers(float frame);
    void EndChange(Change change);
    void ShowDrawn(bool isClaimed);
    Routine ShowEntries(List<Ref<SBGProgressLevelItemEntry>> entries, Change change);
    Routine ShowUnlocked(List<int> items);
    Routine EndUnlockHint();

    void BuildSortEntries();
    void PlaceSortEntries();
    void CloseSort();

    Ptr<SBGEventData> _selectedEventData;
    Ref<Camera> _frontEndUIParticleCamera;
    bool _showedExpiredPopup = false;
    float timeCounter = 0;

    List<Ref<SceneObject>> purchaseButtons;
    List<Ref<ZQXText>> pullOptionCounts, pullOptionCosts;
    List<Ref<Image>> pullOptionCurrencyIcons;
    Ref<SceneObject> glowCard1;

    DateTime nextTimeUpdate, nextTimeRetry;
    bool isUpdated = true; // the server has answered the last question
    float m_timers[kChanges] = {};
    bool m_isShowing[kChanges] = {};
    std::deque<Change> queueActiveAnim;
    Ref<UITweenController> tweenLiveUpdateShow, tweenLiveUpdateHide, tweenUnlockedBottomEffect, tweenReplenishingShow;
    Ref<SceneObject> liveUpdateEntryParent, liveUpdateEntryPrefab;
    Ref<SceneObject> objReplenishing, objReplenishingProgress;
    Ref<Slider> sliderReplenishingProgress;
    Ref<CanvasGroup> canvasReplenishingProgress;
    Ref<SBGMainUnlockedItemAnimController> unlockedItemAnimController;
    List<Ref<UITweenController>> tweenActiveDynamicCostAnim; // for three buttons, two or one
    Ref<ZQXText> dynamicCostLabel;

    List<std::string> listActiveSortTypeNew; // "All", "Tier1" and so on
    int mInventorySortFilterInd = 0;
    bool mInventorySortAscending = true;
    bool mSortDropDown_Open = false, mSortInTransition = false, isSortDropDownPopulated = false;
    Ref<SortTypeTileScript_r32> sortEntryPrefab;
    Ref<ScrollView> sortScrollView;
    Ref<SceneObject> SortDropdownRoot, FilterAllContainer, OtherFilterContainer;
    Ref<UITweenController> SortDropdownShowTween, SortDropdownHideTween;
};
