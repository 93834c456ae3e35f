#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class BeltItemDisplayController_R39;
class Image;
class RewardEntry;
class RuneTileScript_R39;
class Text;
class UITweenController;

// What tickets have won: who beat whom, and the rewards, which fly to where they are kept. It then closes by itself and leads back
// to the map. Parameters: "playerSS", "opponentSS", "rewards".
class AmbushRewardPopup_r25 : public UIScreen {
    COMPONENT(AmbushRewardPopup_r25, UIScreen)
public:
    ENUM_IN_CLASS(MoveToDestination, SoftCurrency = 1, HardCurrency, Inventory, Faction, Mail, Roster)

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickTapToContinue() { Back(); }
    static MoveToDestination GetMoveTween(const RewardEntry& reward);

    struct ShownReward {
        RECORD(ShownReward)
        Ref<Image> icon;
        Ref<Text> amount;
        Ref<UITweenController> openTween;
    };
    // Where rewards are kept. Those without tweens are always seen.
    struct RewardPlace {
        RECORD(RewardPlace)
        Ref<SceneObject> icon;
        Ref<UITweenController> openTween, closeTween;
    };

private:
    void Populate(const ScreenInfo& info);
    void PopulateReward(const ShownReward& shown, const Ptr<RewardEntry>& reward) const;
    Routine PlayRewards(List<Ptr<RewardEntry>> rewards);
    Routine Fly(ShownReward shown, MoveToDestination where);
    void HandleOnCloseUIScreenCallback();
    static void PVEQuestInfoCallback();

    // ---- Template
    Ref<Text> rewardLabel;
    ShownReward onlyReward;    // in place of the others
    List<ShownReward> rewards; // those beyond them are not shown
    List<RewardPlace> places;  // by MoveToDestination
    Ref<RuneTileScript_R39> runeTile;
    Ref<BeltItemDisplayController_R39> beltTile;
    Ref<UITweenController> rewardControllerTween;
    Ptr<AudioClip> sfxSpineBuster_03, sfxLevelNo;
};
