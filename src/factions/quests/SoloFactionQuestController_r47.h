#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class CountdownController_R44;
class FactionHomeController_r47;
class Image;
class SoloFactionQuestController_r47;
class SoloFactionQuestManager;
class Text;
class UITweenController;
struct SoloFactionQuest;

// One of the player's own quests in the faction's home.
class SoloFactionTile_R47 : public Component {
    COMPONENT(SoloFactionTile_R47, Component)
public:
    void Populate(const Ptr<SoloFactionQuest>& quest);
    void OnclickClaimebleReward();
    void OnclickButtonGo();
    const Ptr<SoloFactionQuest>& GetQuest() const { return SoloFactionQuest; }

    Ref<SoloFactionQuestController_r47> controller_R47;
    Ref<FactionHomeController_r47> homeController_R47;
    Ref<Image> starSoloQuest;

private:
    Ptr<::SoloFactionQuest> SoloFactionQuest;
    Ref<Text> txtSoloQuest, txtClaimRewardSoloQuest, progressText;
    Ref<class Slider> progress;
    Ref<SceneObject> claimableReward, btnCompleted, btnGo;
};

// The player's own quests of the day. Each pays coins and a star; whoever has all three stars gets a grand reward.
class SoloFactionQuestController_r47 : public Component {
    COMPONENT(SoloFactionQuestController_r47, Component)
public:
    void Populate();
    void Claim(const Ptr<SoloFactionQuest>& quest); // the tile may be another one before the answer comes
    void OnclickClaimRewardDailyQuest();
    void OnclickDetails() { Unfold(true); } // when all is done
    void OnclickCollapse() { Unfold(false); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    Ref<FactionHomeController_r47> homeController_R47;

private:
    Ptr<SoloFactionQuestManager> Quests() const;
    void PopulateAgain();
    void OnClaimed(const Ptr<SoloFactionQuest>& quest, bool isGranted);
    void CallBackClaimSoloQuest(const std::string& questId);
    Routine ShowStar(std::string questId);
    void OnAllClaimed(bool isGranted, const Value&);
    void UpdateClaimAll();
    void UpdateBadge();
    void Unfold(bool isUnfolded);

    Ref<Image> progressBar, factionCurrencyIcon, starIcon;
    Ref<SceneObject> objSoloQuest, listObjSoloQuest;
    Ref<Text> soloFactiondailyProgressText, txtFactionSoloQuestReward;
    Ref<SceneObject> objCloseSoloQuest, objCompletedSoloQuest, objCollapse; // no quests today; all done; hides them again
    Ref<CountdownController_R44> timerCountDown;
    Ref<SceneObject> btnClaimRewardDailyQuest, objClaimedRewardDailyQuest, badgeSoloQuest;
    bool isActiveDailyClaimSoloquest = false; // a claim is under way, or being celebrated
};
