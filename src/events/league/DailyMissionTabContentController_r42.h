#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/ui/RecyclingList.h"
#include "events/league/LeagueResetTimer.h"

class DailyMission;
class DailyMissionTabScrollerTileCellView;
class Image;
class PlayerDailyMissionManager;
class Slider;
class Sprite;
class Text;
class UITweenController;

// The points of the day with their milestones, and the missions that bring them. What the player has gained since the last visit is
// shown as it comes; while a claim is celebrated nothing is built anew.
class DailyMissionTabContentController_r42 : public Component, public RecyclingListSource {
    COMPONENT(DailyMissionTabContentController_r42, Component)
public:
    static constexpr const char* kLastPoints = "CachedLastMP"; // a preference: the points that the bar has shown last

    // From 0 to 100. The milestones stand at equal distances, whatever they cost.
    static float BarValueOf(int points, const List<int>& thresholds);
    // What can be claimed, then what is under way, then what is done.
    static List<Ptr<DailyMission>> InOrder(const Map<std::string, Ptr<DailyMission>>& missions);

    void Populate();
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    int GetNumberOfCells(RecyclingList&) override { return data.Count(); }
    float GetCellViewSize(RecyclingList&, int) override { return rowHeight; }
    Ref<RecyclingCell> GetCellView(RecyclingList& list, int dataIndex, int cellIndex) override;

    void OnCurrencyClicked();
    void OnDailyMissionMilestoneRewardClicked(int milestone);
    void OnSliderMilestoneValueChanged(float value);
    void ClaimMission(const Ptr<DailyMission>& mission, const Ref<DailyMissionTabScrollerTileCellView>& tile);
    void ShowCurrency(const Ref<Image>& icon) const;
    void ExplainPoints(const Ref<Image>& icon, int amount) const;
    void CollectPoints(const Ref<Image>& icon) const; // they fly from there to those of the day

    Ref<RecyclingList> scroller;

private:
    void OnLeagueDataUpdated();
    void OnLeagueDataIsNotUpdated() { m_timer.Restart(); }
    Routine PopulateWhenFree();
    void ReloadList();
    Routine ReloadListLater(float seconds);
    void ShowMilestones();
    void ShowMilestone(size_t milestone, bool isReached, bool isClaimed);
    void MoveBar();
    void OnBarMoved();
    void OnBarArrived();
    void OnMissionClaimed(bool ok, const std::string& mission, const Ref<DailyMissionTabScrollerTileCellView>& tile);
    void OnMilestoneClaimed(bool ok, int milestone);
    Routine EndClaim(float seconds);
    const List<int>& Thresholds() const;

    Ptr<PlayerDailyMissionManager> playerDailyMissionManager;
    List<Ptr<DailyMission>> data; // in the order of the list
    LeagueResetTimer m_timer;
    float delayReloadScroller = 0; // so that a claimed mission stays in view for a while
    int lastMissionPoint = 0;      // as the bar has shown them
    bool isBlockPopulateData = false, isClaiming = false, isReached = false, startProgressVFX = false;
    RoutineHandle m_populating, m_reloading, m_endingClaim;

    // ---- Template. The lists have an element for each milestone that it has room for.
    Ref<DailyMissionTabScrollerTileCellView> pfbDailyMissionTileCellView;
    float rowHeight = 100;
    Ref<Text> timerCountDown, currentDailyMissionPoint;
    Ref<Slider> dailyMissionSlider;
    Ref<Image> dailyMileStonePointIcon;
    List<Ref<Text>> listMilestonePoint;
    List<Ref<Image>> listImgMilestonePoint;
    List<Ref<SceneObject>> listObjMilestoneClaimed, listObjRewardGlow;
    List<Ref<UITweenController>> tweenReachMilestone, listAnimatorRewardJumping, listVFXMilestoneRewardClaimed;
    Ptr<Sprite> milestoneAhead, milestoneReached;
    Ref<SceneObject> vfxProgressBar; // shown and heard while the bar grows
};
