#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "ui/stack/UIScreen.h"

#include <deque>

class AudioSource;
class Camera;
class CanvasGroup;
class Image;
class RectTransform;
class ScrollView;
class Slider;
class Sprite;
class SBGEventData;
class SBGEventDetailsDataResponse;
class SBGHomeScrollerController;
class SBGMainTopAreaController;
class SBGMainUnlockedItemAnimController;
class SBGManager;
class SortTypeTileScript_r32;
class Text;
struct SBGPullOption;

// The open social box: what it holds, and up to three buttons that draw from it. It shows what SBGManager knows of the box, and
// asks the server every few seconds what others have drawn. SBGMainPulls.cpp has the prices, SBGMainLiveUpdates.cpp the changes,
// SBGMainFilter.cpp the choice of a tier.
class SBGMainController : public UIScreen {
    COMPONENT(SBGMainController, UIScreen)
public:
    static constexpr float COUNTER_INTERVAL = 1; // seconds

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

    int LTCPullOptionsCount();
    int HCPullOptionsCount();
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
    void ActiveItemOutAnim();
    void ActiveClaimedAnim();
    void ActiveItemUnlocked();
    void StopUnlockBottomEffect();

    // ---- The choice of a tier

    static inline Event<int> OnSetFilterType; // 0: all tiers
    void OnClickSortOpen();
    void OnClickSortReverse();
    void OnClickSortOption(int index);

    Ref<SBGMainTopAreaController> topAreaControllers;                       // comes over the list once it was scrolled
    Ref<SBGHomeScrollerController> sBGHomeScroller, homeScrollerController; // the same list
    Ref<RectTransform> rect;
    bool IsShouldShowUnlockBottomEffect = false; // something was unlocked further down

private:
};
