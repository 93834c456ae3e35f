#pragma once
#include "campaign/CircuitTileCell.h"
#include "engine/core/Routine.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class AudioClip;
class Button;
class CircuitTileScript;
class Image;
class PVECircuitSelectController;
class RewardEntry;
class SubVipIconController_r25;
class SubsIconPVE_r32;
class Text;
class UITweenController;

// The tile of a book or a chapter, in its usual look or in that for VIPs and subscribers.
class CircuitTileScript_r25 : public Component {
    COMPONENT(CircuitTileScript_r25, Component)
public:
    void Populate(const Ref<PVECircuitSelectController>& screen, const Ptr<CircuitTileCell>& cell);

    Ref<SceneObject> NormalTile, VipTile;
    Ref<CircuitTileScript> circuitTileScript; // the one in use
};

// What a book or a chapter is about, how far the player has come there, and what can be won. A tap leads to its tours.
class CircuitTileScript : public Component {
    COMPONENT(CircuitTileScript, Component)
public:
    void Populate(const Ref<PVECircuitSelectController>& screen, const Ptr<CircuitTileCell>& cell, bool isSubscriptionTour);
    void UpdateNewQuestStackCountR30();
    void UpdateStarCount();
    void OnClick();
    void StartBookUnlockSequence();
    void StartBookCompleteSequence();
    bool UNLOCKING() const { return mUnlocking; }
    Ref<SceneObject> GetSelectButtonObject() const;
    void PopulatePlayerVipInfo();
    void RefreshTorvoQuestBadgesUI();

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

    Ptr<CircuitTileCell> Cell;

    // Parts and settings of the template
    Ref<Button> SelectButton;
    Ref<Text> NameText, ProgressText, LeagueDesc, TimeLimitText, StackText, TalentMinText, TalentMaxText, LockText;
    Ref<Image> BookImage, BookTitle;
    Ref<SceneObject> TimerObject, StackRootNode, LockedGroup, MaintenanceGroup, CompletedGroup, RecommendedTalentObject, LootObject;
    Ref<SceneObject> BookUnlockVFX, VFXRootNode, LootPrefab;
    int LootCount = 2;                    // that fit
    Ref<UITweenController> CompleteTween; // of the mark, when the book has just been won
    Ptr<AudioClip> CircuitSelectSound, UnlockSound;
    Ref<SceneObject> mSubsIconsParent;
    List<Ref<SubsIconPVE_r32>> mSubsIconsPvEScript;
    Ref<SubVipIconController_r25> SubVipIconController;
    List<TorvoBadgeData> mTorvoQuestBadges;
    float VFXSpawnDelay = 1; // s

private:
    void ShowRewards(const CircuitTileInfo& info);
    void ShowSubscriptions();
    void PopulatePlayerVipInfo(bool) { PopulatePlayerVipInfo(); }
    void OnClickRewardTile(const Ptr<RewardEntry>& reward);
    Routine Unlock();
    Routine Complete();

    Ref<PVECircuitSelectController> circuitSelectController;
    bool mIsSubscriptionTour = false, mUnlocking = false;
    float timeCounter = 0;
};
