#pragma once
#include "core/Singleton.h"
#include "engine/animation/Tween.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "ui/popups/UIToolTipController.h"

class Image;
class LimitedTimeEventItem;
class MyProgressBar;
class PlayerSaveData;
class Sprite;
class Text;
class UITweenController;
enum class AllianceProcessResult : int;

// The bar above the home: who the player is, currencies, VIP, and the ways to profile, settings and store.
// It looks at the profile every few seconds; a text is written only when it has changed.
class R34TopMenuManager : public Singleton<R34TopMenuManager> {
    COMPONENT(R34TopMenuManager, Singleton<R34TopMenuManager>)
public:
    void PopulateAllData(const Ptr<PlayerSaveData>& data);
    void PopulatePlayerInfo();
    void PopulateCurrenciesInfo();
    void PopulatePlayerVipInfo(bool);
    void PopulatePlayerVipInfo(); // points were gained
    void ShowXPAnimation(int64_t deltaXP);
    void ShowProfileBar();
    void HideProfileBar();
    void OnHomeScreenFocus();
    void OnHomeScreenLostFocus() {}
    void CarouselLoaded();

    void OnSettingsClick();
    void OnClickTotalSC();
    void OnClickTotalHC();
    void OnPlayerProfileClick();
    void OnClickInventory();
    void OnClickBlog();
    void ShowStore(const std::string& storeTab);
    void OnClickVipRoom();
    void OnVipClick() {}

    void OnInventoryStackCountChanged(int count);
    void OnMailStackCountChanged(int count);
    void UpdateProfileStackCount();
    void OnProfileButtonBadgeChanged(bool show);
    void OnVipButtonBadgeChanged(bool show);

    void OnEnabled() override;
    void OnFirstFrame() override { StartRoutine(Begin()); }
    void OnFrame() override;
    void OnDisabled() override;

    List<Ptr<LimitedTimeEventItem>> carouselEventList, advertEventList; // of the home's strip
    bool isShowingProfileBar = true;

private:
    Routine Begin();
    void ShowTalent();
    void ShowFaction();
    void OnFactionCame(AllianceProcessResult) { ShowFaction(); }
    void OnFactionLeft(const std::string&, const std::string&, bool) { ShowFaction(); }
    Routine SlideBar(bool show);
    Routine SubscribeBadges();
    Routine EndVipGain();
    Routine EndXpGain(Ref<SceneObject> gain);
    void OnFightClubLeft();
    Routine ReopenStore();
    void OnVipPointsGained() { PopulatePlayerVipInfo(); }
    void OnVipChecked(bool check) { PopulatePlayerVipInfo(check); }

    Ref<MyProgressBar> vipProgressBar;
    Ref<Image> vipLevelIcon, vipIconBackground;
    Ref<Text> txtVipLevel; // where there are no pictures of the numbers
    Ptr<Sprite> vipActiveSprite, vipInactiveSprite;
    Ref<Text> txtSoftCurrency, txtHardCurrency, txtLevel, txtPlayerName, txtPlayerDescription, txtTalent, playerXpCount,
        profileStackCountTxt;
    Ref<SceneObject> totalSCTipTarget, totalHCTipTarget;
    UIToolTipController::Config totalSCTipConfig{.tailDirection = UIToolTipController::TailDirection::Up};
    UIToolTipController::Config totalHCTipConfig{.tailDirection = UIToolTipController::TailDirection::Up};
    Ref<Transform> profilePanel;
    Ref<UITweenController> vipActiveTweenShow, vipActiveTweenHide, vipPointTweenShow, vipPointTweenHide, xpPointTweenShow, xpPointTweenHide;
    Ref<SceneObject> animationRoot, xpPointAnimation, vipPointAnimation;
    Ref<SceneObject> newIconGO, stackCountGO, profileBadgeIcon, vipBadgeIcon;

    Ptr<PlayerSaveData> saveData;
    float totalElapsedSeconds = 0, updateSeconds = 3.69f;
    int inventoryStackCount = 0, mailStackCount = 0;
    bool _started = false;
    Tween showProfileBarTweener, hideProfileBarTweener;
};

struct R34TopMenuEvent {
    static inline Event<> onHomeScreenFocus;
};
