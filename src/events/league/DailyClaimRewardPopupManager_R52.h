#pragma once
#include "engine/core/List.h"
#include "events/league/DailyClaimPreview.h"
#include "ui/stack/UIScreen.h"

class BonusBoostBarActive_R52;
class Button;
class DailyStreakController_R52;
class MiniTimer;
class RewardTileScript;
class Text;
class UITweenController;

// What the day gives for nothing, in one go: first as the game expects it, then as the server has settled it. Whoever has claimed
// it sees it once more, with the time until the next one.
// Parameter: "hasClaimableRewards".
class DailyClaimRewardPopupManager_R52 : public UIScreen {
    COMPONENT(DailyClaimRewardPopupManager_R52, UIScreen)
public:
    static constexpr const char* kShortName = "frontEnd_daily_claim_rewards_r52";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnclickClaimReward(); }

    void LoadFromDict(const Value& reply);
    void OnRefused(); // there is no answer to wait for any more: the player may leave
    void OnclickClaimReward();
    void ClosePopup();
    void OnclickShowtoolTip();
    void OnclickToolTipBonus();
    void OnclickToolTipChangeBonus();
    void Hurry() { m_hurries = true; } // a tap ends the celebration of a full streak

private:
    void Populate();
    void ShowButtons(bool mayClose);
    void ShowStreak();
    Routine ShowDays(int streak, int days);
    Routine Rest(float seconds) const; // no longer once the player hurries
    void UpdateReward(const List<Ptr<RewardEntry>>& rewards);
    bool isStreakBonus(const std::string& item) const;
    void OnReply(bool ok, const Value&);
    Routine OnFinishVFXReward(List<Ptr<RewardEntry>> rewards);

    bool hasClaimableRewards = false, isClaimable = false, m_isLeaving = false;
    DailyClaim::Rewards finalRewards;
    bool isStreak = false;                      // as many days as it takes
    int streakMultiplier = 0, m_multiplier = 0; // by the league, and with the luck of the day
    bool isFxDailyStreakBoostReady = false, m_hurries = false;
    List<std::string> streakBonus; // items that it multiplies

    // ---- Template
    Ref<Text> streak, boost, streakAhead, league;
    Ref<SceneObject> days, rewards, loading, close, next, infoButton, streakButton, bonusButton;
    Ref<SceneObject> streakActive, streakInactive, streakEffect, hurry;
    Ref<BonusBoostBarActive_R52> boostBar;
    Ref<DailyStreakController_R52> dayPrefab;
    Ref<SceneObject> rewardPrefab; // with a RewardTileScript below
    Ref<Button> claim;
    Ref<MiniTimer> nextTimer;
};
