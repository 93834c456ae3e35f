#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

#include <array>

class Animator;
class Camera;
enum class EvoSequenceMode : int;
enum class PlayerType : int;

// The cameras of the stage, by place; the last two name none.
ENUM(WrestlerCamMode, Default = 0, FaceSide, Recruit, None, Count)

// The stage on which the front end's screens show superstars, behind their canvases.
//
//     co_await StartRoutine(stage->SpawnWrestlerModel(wrestler, 0));   // in and out of black; also switches the camera on
//     stage->UnloadWrestlerModel(0);
//     stage->SwitchWrestlerCam(WrestlerCamMode::None);                 // when the screen leaves
class FrontEndWrestlerController : public Component {
    COMPONENT(FrontEndWrestlerController, Component)
public:
    static constexpr int kSlots = 6; // the first is the main one

    static Ref<FrontEndWrestlerController> Instance(); // makes the stage on first use; none outside the front end
    static bool HasInstance() { return bool(Instance()); }

    // ---- Slots
    Routine SpawnWrestlerModel(Ptr<WrestlerItem> wrestler, int n); // run by the caller; none empties the slot
    void UnloadWrestlerModel(int n);
    Ref<SceneObject> GetLoadedModel(int index) const;         // none past the slots
    Ref<SceneObject> GetLoadedModel(PlayerType player) const; // the player's is the first, the opponent's the second
    Ptr<WrestlerItem> GetLoadedWrestlerItem(int index) const;
    std::string currentClass() const; // of the one in the main slot, in English; empty without

    // ---- Cameras
    void SwitchWrestlerCam(WrestlerCamMode mode);
    void DisplayFrontEndWrestler(bool shown);
    void HideWrestlerInSSHub();
    void ShowWrestlerInSSHub();
    void CameraShake(const Ref<Camera>& camera, float amount, float seconds);

    // ---- Backgrounds
    void LoadEraRosterEnvironment(const WrestlerItem& wrestler);
    bool LoadRosterEnvironment(const std::string& name, bool inEraOrStable); // whether one is shown
    void LoadLockerRoom();

    // ---- What the model does when it evolves
    void PlayWrestlerAnim(const std::string& trigger, int n);
    void PlayBattleStartAnimForAll();
    void FrontEndLightAnim();
    void PlayWrestlerFuseEvoAnim(const std::string& trigger, int n);
    void StopWrestlerAnimFromEvoEnhanceSequence(EvoSequenceMode mode, int n);
    void HideUnhideProp(bool hide, int n);
    Routine WrestlerRotationReset(int n);
    Ref<SceneObject> GetBurningPoster(int n); // none on weak devices and for an empty slot
    void TriggerBurning(const Ref<SceneObject>& poster, int n);
    void ForceEndBurningPoster(const Ref<SceneObject>& poster, int n);
    Color ClassColorAssign(std::string_view className) const; // clear for other names
    void FuseEvoVFXLowRes(const Ref<SceneObject>& effect, std::string_view className);
    void EnableCloth(bool enable, const Ref<SceneObject>& model);
    void ForceStart();
    void ShowStage(); // in place of the background that all screens share, while a camera sees it

    void OnFirstFrame() override;
    void OnFrame() override;

    std::array<Ptr<WrestlerItem>, kSlots> mLoadedWrestlers;
    std::array<Ref<SceneObject>, kSlots> mLoadedWrestlerModels;
    std::array<Ref<Animator>, kSlots> mLoadedWrestlerAnim;
    std::string current_roster_bg;
    List<Ref<Transform>> SpawnPoints;
    List<Ref<Camera>> wrestlerCams; // by WrestlerCamMode
    Ref<SceneObject> environmentSpawn, LockerRoomObj, FuseEvo_BG, LightTemplate;
    Ref<Animator> lightAnim;
    List<Color> classColors; // Acrobat, Powerhouse, Showboat, Striker, Technician, Trickster
    bool rosterCamEnabled = false;
    bool enable_low_res_sprites = true;
    bool isStartFuncCalled = false;
    bool IsModelLoadingDone = true; // spawns wait for it, and so should screens
    std::string prevSkinVisual;

private:
    void PlaceModel(size_t slot, const Ptr<WrestlerItem>& wrestler, const Ref<SceneObject>& model);
    void SetBodies(bool touchable);
    Ref<Camera> FaceCamera() const;
    std::string ClassOfSlot(int n) const;

    bool m_isSeen = false;   // by one of the cameras
    bool m_isFramed = false; // the camera has its place
    Vector3 m_frame;         // what it shows: the middle, and the height of the picture
};
