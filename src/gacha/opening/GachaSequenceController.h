#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "gacha/opening/ButtonSet.h"
#include "gacha/opening/OpenSingleGachaController.h"

class GachaEventStatus;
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
    static void ActiveGachaPanels(bool shown);   // the list of loot and its details
    Routine RestoreMusicVolume(float fadeSpeed); // start it on whoever asks
    void UpdateGachaSceneCam();                  // on, but behind the last item
    void SetCardBoxTexture();                    // by selectedGachaCellIdentifier
    bool IsSequenceActive() const;
    const Ptr<GachaEventStatus>& GetCurrentGachaEvent() const { return mGachaEvent; }

    // The room without anything to open, for lessons.
    void OpenBackstage();
    void CloseBackstage();

    // Shows by how much the shards of a superstar have grown. Calls back at its end, also when another one runs already.
    void ShardExplosion(int shardDelta, const Ptr<RewardEntry>& reward, Callback<> done);
    void ForceSkipExploreVFX() { forceSkipExploreVFX = true; }
    void HandleLoadTextureCallback(const Ptr<Texture>& texture); // for the pieces of a card that bursts

    void OnShowOKButton() override {}
    void OnTapBox();

    // ---- State
    List<RewardItem> mRewardItems; // for the summary; filled by the opening of many
    List<Ptr<RewardEntry>> mRewardEntries;
    Ptr<GachaEventStatus> mGachaEvent;
    std::string selectedGachaCellIdentifier; // the tile of the loot list that was tapped last
    bool IsGachaSpinning = false, PauseFlow = false, IsLastItem = false;
    bool forceSkipExploreVFX = false;

    // ---- Template
    Ref<Camera> RayCastTargetCam;
    Ref<SceneObject> GachaRoomMesh;
};
