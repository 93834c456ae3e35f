#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "gacha/opening/ButtonSet.h"
#include "gacha/opening/OpenSingleGachaController.h"

class Canvas;
class GachaEventStatus;
class GachaTray;
class Material;
class Slider;
class Texture;

// The room in which loot is opened, from the server's reply to the way back: result, bonus items, or the loot screens.
//
//     GachaSequenceController::Instance()->Show(entries, pulls, status, pressedButton);
//
// OpenSingleGachaController and OpenMultipleGachaController play in it what was won.
class GachaSequenceController : public Component, public OpenSingleGachaControllerDelegate {
    COMPONENT(GachaSequenceController, Component)
public:
    static Ref<GachaSequenceController> Instance(); // makes it on first use; none outside the front end
    static bool HasInstance() { return bool(Instance()); }

    // ---- From outside
    // At least one entry. Without a button, the last one stays the one to open the same again.
    void Show(const List<Ptr<RewardEntry>>& entries, int64_t spins, const Ptr<GachaEventStatus>& event, const Ptr<ButtonSet>& button);
    void ShowGachaResultScreen();
    void ShowGachaBonusItemsScreen(const List<Ptr<RewardEntry>>& bonusItems);
    void BackToLoot();
    static void ActiveGachaPanels(bool shown); // the list of loot and its details
    void UpdateGachaSceneCam();                // on, but behind the last item
    void SetCardBoxTexture();                  // by selectedGachaCellIdentifier
    bool IsSequenceActive() const;
    const Ptr<GachaEventStatus>& GetCurrentGachaEvent() const { return mGachaEvent; }

    // The room without anything to open, for lessons.
    void OpenBackstage();
    void CloseBackstage();

    // Shows by how much the shards of a superstar have grown. All who ask while it runs are called at its end.
    void ShardExplosion(int shardDelta, const Ptr<RewardEntry>& reward, Callback<> done);
    void ForceSkipExploreVFX() { forceSkipExploreVFX = true; }

    void OnShowOKButton() override {}
    void OnTapBox();
    static List<Ptr<RewardEntry>> GetSortedList(const List<Ptr<RewardEntry>>& entries); // as the result lists them

    void OnDestroyed() override;

    // ---- State
    List<RewardItem> mRewardItems; // for the summary; filled by the opening of many
    List<Ptr<RewardEntry>> mRewardEntries, possibleRewards;
    Ptr<GachaEventStatus> mGachaEvent;
    Ptr<ButtonSet> mCurrentButtonSet;
    std::string selectedGachaCellIdentifier; // the tile of the loot list that was tapped last
    bool isLargeLoot = false;                // its packages look richer
    bool IsMultipleGacha = false, IsGachaSpinning = false, PauseFlow = false, IsLastItem = false;

    // ---- Template
    Ref<Camera> RayCastTargetCam;
    Ref<GachaTray> Tray; // may be none
    Ref<SceneObject> GachaRoom, GachaRoomMesh, GachaBoxSpawnPoint;
    Ref<SceneObject> shardAnimationContainer, shardAnimationGroup, animProgress;
    Ref<Text> shardProgressText;
    Ref<Slider> shardProgressBar;
    Ref<Image> shardPicture;
    Ptr<AudioClip> GachaTapSound, GachaEntrySound;

private:
    void ShowRoom(bool shown);
    void Uncover();
    void OpenSinglePull(const Ptr<RewardEntry>& entry);
    void LeaveRoom();
    void StartGachaEndSequence();
    void ResetGachaBoxScene();
    void SwallowBackKey() {}
    Routine OpenBackstageLater();
    Routine ExplodeShards(int shardDelta, Ptr<RewardEntry> reward);
    Routine ShowShards(int shardDelta, Ptr<RewardEntry> reward);
    Routine CountShards(int needed, int balance, int shardDelta);
    void WriteShards(int shards, int needed);

    static inline List<Ref<SceneObject>> s_hiddenPanels;
    List<Ref<Canvas>> m_covered;
    List<Callback<>> m_afterShards;
    bool _isExecutingShardAnim = false, forceSkipExploreVFX = false, m_isListening = false;
    bool m_isBoxTapped = false;
};
