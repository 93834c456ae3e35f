#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class SBGSegmentData;
class Text;
class UITabManager;

// The level of the open social box, and what its levels bring. Parameters, all of them optional: "key_SegmentID" for the rules,
// "key_ShouldOpenBonus" and "key_ShouldOpenLog" for the tab that opens first.
class SBGProgressPopupController : public UIScreen {
    COMPONENT(SBGProgressPopupController, UIScreen)
public:
    static constexpr const char* prefab_name = "frontEnd_sbg_progress";
    static constexpr const char *key_event_data = "key_EventData", *key_segment_id = "key_SegmentID",
                                *should_open_log = "key_ShouldOpenLog", *should_open_bonus = "key_ShouldOpenBonus";
    enum Tab { Levels, Bonuses, Log };

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void ChangeTab(int index);
    void ShowPage(int index); // the tabs call it
    void OnShowTooltip();     // with the odds of each tier
    void OnViewRuleClicked();
    void OnClaimSBGLevelUpReward();
    void OnClickEventIcon();

    void OnFrame() override;

    Ref<Text> lbLevel, lbPointProgressValue, lbCountDown, levelBonusesText;
    Ref<Image> fgPointProgress, boxIcon;
    Ref<SceneObject> objInfo, levelBonusesObj; // the last one shows that bonuses wait
    Ref<SceneObject> objTooltip, oddsParent, pfbSBGTierOddsCellView;
    Ref<UITabManager> tabManager;
    List<Ref<SceneObject>> pages; // one for each tab

private:
    void Populate();
    bool HasBonusToClaim() const;
    void ShowOdds();

    Ptr<SBGSegmentData> currentSegmentData;
    double timeCounter = 0;
    bool isToolTipShowing = false;
    int m_firstTab = Levels;
};
