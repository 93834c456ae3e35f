#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "factions/expeditions/OutingEvents.h"
#include "ui/stack/UIScreen.h"

class FactionMissionClaimRewardItem;
class FactionMissionResponseData;
class FactionMissionsData;
class Image;
class Text;

// What an outing has brought home: first one thing after the other, then all of it. It claims by itself as it opens.
//
//     "slot_index": int; "mission_info": Ptr<FactionMissionResponseData>
class FactionMissionClaimRewardController : public UIScreen {
    COMPONENT(FactionMissionClaimRewardController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_faction_mission_claim_reward";
    ENUM_IN_CLASS(RewardState, Waiting = 0, ShowFactionXP, ShowFactionCredit, ShowMerchStoreItem, Done)

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnCloseRewardClicked(); }

    void OnSkipClicked();
    void OnNextAnimationClicked();
    void OnCloseRewardClicked();
    void ShowFXPTooltip();
    void ShowFCurrencyInfo();

    void OnDestroyed() override { m_isClosed = true; }

private:
    void Claim();
    void CallbackClaimState(bool success, const Value& reply);
    void OnGetRewards(const Value& reply);
    void SetPossibleItems();
    void Leave();
    RewardState StateAfter(RewardState state) const;
    Routine ContinueReward();
    Routine ShowReward(RewardState from);
    Routine AddCreditEffect(int start, int reward);

    Ref<Text> missionName, lbMissionDesc, lbFactionXP, lbFactionCredit, lbFactionCreditTotal, lbFactionMerchStore, lbSumFactionXP,
        lbSumFactionCredit;
    Ref<Image> missionIcon, missionFrame, missionGlowEffect;
    List<Ref<Image>> creditIcons;
    List<Ref<SceneObject>> steps; // by RewardState; each comes with its own movement and sound
    Ref<SceneObject> sumFactionXP, listItemMerchStore, fxpTooltipTarget, skipButton, closeButton;
    Ref<FactionMissionClaimRewardItem> merchItemPrefab;

    Ptr<FactionMissionResponseData> factionMissionResponseData;
    Ptr<FactionMissionsData> factionMissionData; // the one that is over; its place soon has another
    FactionMissionRewardsData rewardData;
    RewardState currentState = RewardState::Waiting;
    int slotID = -1;
    double startShowTime = 0;
    bool m_isClaimed = false, m_isClosed = false;
    bool justFinishedMissionTutorial = false;
    RoutineHandle m_reveal, m_counting;
};
