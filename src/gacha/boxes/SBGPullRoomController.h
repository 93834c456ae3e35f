#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "gacha/boxes/pull/SBGPullResult.h"
#include "ui/stack/UIScreen.h"

class Animator;
class AudioClip;
class Camera;
class Image;
class InventoryTileScript;
class RevealRewardEntryController_r32;
class SBGBoostData;
class SBGBoostInPullingEntry;
class SBGGachaCardController;
class SBGStarRow;
class ScrollView;
class Slider;
class Sprite;
class Text;
class UITweenController;

// The room in which what was drawn from a social box is shown. Cards lie on a table; whichever the player taps, the next reward
// comes out of it. Parameter: "pullBoxSuccessDataResponses", the server's result.
//
// SBGPullRoomReveal.cpp shows what a card held, SBGPullRoomBoosts.cpp the boosts, SBGPullRoomEnd.cpp what follows the last card.
class SBGPullRoomController : public UIScreen {
    COMPONENT(SBGPullRoomController, UIScreen)
public:
    static constexpr const char* prefab_name = "frontEnd_sbg_pull_room";

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override;
    void OnFrame() override;

    void EnableCameraAndCanvas(bool isEnable); // others play in front of the room
    void OnClickCard(int cardIndex);
    void OnClickSkipAll();
    void OnClickGoOn() { m_isTapped = true; } // a tap beside the cards ends a pause
    bool ShouldShowBoostSummary() const { return _clickedSkipAll && !m_pull.newPersonalBoostsOnPulling.empty(); }

    // ---- The room's animation calls them
    void ActivePullRoomCards(bool shown);
    void ShowChosenFaces();
    void EnableMotionBlur(bool shown);
    void PlayShardExplosionSFX();
    void PlayShardImplosionSFX();
    void PlayShardFlyingSFX();
    void PlayCardDrawingSound();

    // ---- Boosts
    void AddBoostToTopBar(const std::string& boostID, bool isOnInit);
    void ShowGetBoostAnim(const Ptr<SBGBoostData>& boost);
    void UnlockSpecialBoostAnimLock() { _specialBoostAnimLock = false; }
    void OnClickContinueOnGetBoost();

    bool IsPullEnd = false;       // all rewards are out
    int _currentRewardIndex = -1; // how many are

    // ---- Template
    Ref<Camera> sbgPullCamera;
    Ref<SceneObject> sbgPullCameraMotionBlur, sbgPullMainCanvas, endGround;
    Ref<SceneObject> skipButton, cardCollidersContainer;
    List<Ref<SceneObject>> cardColliders;
    Ref<Animator> sbgPullAnimationController; // "ChosenCard" and "DrawCard" are places on the table, or -1
    List<Ref<SBGGachaCardController>> cardsToSelect;
    List<Ref<SceneObject>> tierEffects; // the best tier first
    Ref<SceneObject> shadeOnTierEffects, multipullTrackingContainer;
    Ref<Text> multipullTrackingText;
    Ref<RevealRewardEntryController_r32> revealRewardEntryController_r32;
    Ref<SBGStarRow> stars;
    Ref<UITweenController> rewardDismissTweenController;
    Ref<SceneObject> shardAnimationContainer;
    Ref<InventoryTileScript> shardSSPortrait;
    Ref<Text> shardProgressText;
    Ref<Slider> shardProgressBar;
    Ref<Animator> unknownCardAnimationController;
    Ref<SceneObject> unknownCard;
    Ref<SceneObject> boostUIContainer, activeBoostsContainer, gridBoost;
    Ref<Image> boostIcon;
    Ref<Text> boostName, boostDescription;
    Ref<UITweenController> getBoostTweenController;
    Ref<SBGBoostInPullingEntry> sbgBoostInPullingEntryPrefab;
    Ref<ScrollView> boostScrollView;
    Ptr<AudioClip> sequenceStartSFX, cardFlyingSFX, cardDrawingSFX, cardGetTapOnSFX, getBoostIconFlyInSFX;
    List<Ptr<AudioClip>> cardGlowByTierSFX, cardRevealByTierSFX;
    Ptr<AudioClip> shardExplosionSFX, shardImplosionSFX, shardFlyingSFX, shardCountingSFX, shardCountingFinishSFX;

private:
    Routine PrepareDeck();
    void LoadRewardTextures();
    void TakeRewardTextures();
    void SetRewardTexture(int reward);
    void ControlFirstTimeDrawingCards();
    void ShowSlot(int slot, bool shown);
    Routine Pause(double seconds); // a tap ends it

    Routine RevealCard(int slot);
    Routine ShowUnknownCard(int itemIndex);
    void EnableEffect(int tier);
    void DisableEffects(bool keepsShade);
    void ResetRevealEntryController();
    Routine PostRevealCardBehavior(int reward);
    Routine ShowRecruit(Ptr<RewardEntry> entry);
    Routine ShowShards(Ptr<RewardEntry> entry);
    Routine CountShards(int balance, int gained, int needed);
    void WriteShards(int shards, int needed);
    void ResetShardVFX();
    Routine OnClickConfirmRewardCard(); // on to the next card, or to the end

    Routine IE_InitBoostTopBar();
    Routine ShowWonBoost(std::string boostID);

    void SBGPullEnd();
    Routine CloseRoom();
    Routine ShowScreen(std::string name, Ptr<ScreenInfo> info);
    Routine ShowBoostSummary();

    SBGPullResult m_pull;
    bool isLevelUp = false;
    List<Ref<SceneObject>> tempObjects; // hold the pictures while they are loaded
    List<Ptr<Sprite>> rewardsTextures;  // one for each reward
    int _loadedRewardTextureCount = 0;
    bool _isRevealingCard = false, _isDrawingCard = false, _clickedSkipAll = false;
    bool _executingUnknownCardAnim = false, _specialBoostAnimLock = false;
    bool m_isTapped = false;
    bool m_isUnknown = false;      // the chosen card keeps its secret a little longer
    int _cachedCardIndex = -1;     // the place of the card that is revealed
    List<int> cachedUnknownReward; // which were turned over with a show of their own
    std::string _justReceivedBoostID;
    RoutineHandle m_course;
};
