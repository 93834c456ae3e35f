#pragma once
#include "core/ControllerLoader.h"
#include "engine/animation/Animator.h"
#include "engine/core/Math.h"

class AnimatorController;
class Camera;
class Light;
class PlayerState;
class TagIntroAnimationPackage;
class TagIntroData;
class WrestlerData;
class WrestlerItem;

// One place of the entrance: where somebody enters, his camera, and what was put there.
struct IntroWrestlerUnit {
    RECORD(IntroWrestlerUnit)
    Ref<Camera> Cam; // may be none
    Ref<Animator> CamAlignNodeAnimator;
    Ref<Transform> CamAlignNode; // the camera follows it
    Ref<Transform> WrestlerSpawnPoint;
    Ref<SceneObject> RampObj, RingObj; // scenery
    // Filled for each battle
    Ptr<PlayerState> Wrestler, TagPartner;
    Ref<SceneObject> WrestlerObj, TagPartnerObj, IntroPropObj, IntroLightObj;
    Vector3 DefaultCamPos;
    Quaternion DefaultCamRot;
    Ref<Animator> RingAnim;
};

// The entrances before a battle, each on a stage with its own camera; also that of a new superstar in the front end. The intro
// panel says when. What a superstar lacks is left out, and the others enter all the same.
class WrestlerIntroController : public Component {
    COMPONENT(WrestlerIntroController, Component)
public:
    static Ref<WrestlerIntroController> Current(); // of the battle; none when no entrance is shown

    // ---- Building. One place for each combatant; a tag team shares one, and so does everybody who fights a faction's boss.
    void Init();
    void InitTag();
    void InitForRecruit(const Ptr<WrestlerData>& row);
    void ResetWrestlerUnits();

    // ---- Playing. They answer how many entrances have begun, each of which will end once.
    int PlayWrestlerAnims(const std::string& trigger, const Ptr<PlayerState>& player, int playerIndex);
    int PlayWrestlerAnims(const std::string& trigger, IntroWrestlerUnit& unit);
    int PlayWrestlerTagAnims(const List<Ptr<PlayerState>>& team, int tagTeam); // 0 the player's, 1 the opponent's
    void PauseAll(const SceneObject& model);
    void DisableCameraAfterIntroAnim(const Animator& animator); // as soon as another enters
    void OnAnimSequenceCompleted() { mIsAnimFinished = true; }

    // ---- Cameras and scenery
    void EnableIntroCameras(bool enable, bool isRecruit);
    void ShowBackgroundObjects(bool show);
    void ActivateAllRecruitLights(bool on);
    void RemoveRenderTargetFromIntroCameras();
    void RemoveIntroCam();
    void EnableCloth(bool enable, const Ref<SceneObject>& model);
    void CheckForFireworkObject(const Ref<SceneObject>& object, bool skip);
    void LoadLeagueSpecificTexture(const Ref<Transform>& parent);

    // ---- Tag teams
    Ptr<TagIntroData> GetRandomTagIntro(); // never the same twice
    Ptr<TagIntroData> FindExlusiveTagIntro(const List<Ptr<PlayerState>>& team, bool mustMatch, int position);

    void OnCreated() override;
    void OnAfterAnimation() override;

    List<IntroWrestlerUnit> IntroWrestlerUnits;
    IntroWrestlerUnit RecruitWrestlerUnit;
    bool use_json_data = false; // else a place shows only the model
    int TagVariationCount = 1;
    Vector3 SmallScaleSize{0.92f, 0.92f, 0.92f}, LargeScaleSize{1.08f, 1.08f, 1.08f}, LargeCameraOffset;
    List<Ref<Light>> Default_Lights;
    List<Ptr<WrestlerItem>> listFBSS; // against a faction's boss: the player's superstar, then the teammates'
    bool FollowAnimation = true;

private:
    void InitIndividualUnit(IntroWrestlerUnit& unit, const WrestlerItem& wrestler, bool isRecruit, bool isPlayers);
    void InitFakeUnit(IntroWrestlerUnit& unit, const Ptr<WrestlerItem>& wrestler, int number);
    Ref<SceneObject> PlaceModel(IntroWrestlerUnit& unit, const WrestlerItem& wrestler);
    Ref<SceneObject> PlaceProp(IntroWrestlerUnit& unit, const std::string& name);
    void PlaceLights(IntroWrestlerUnit& unit, const WrestlerItem& wrestler, const std::string& name);
    void DisableDefaultLights();
    void Reset(IntroWrestlerUnit& unit);
    void Show(const IntroWrestlerUnit& unit);
    void Follow(const IntroWrestlerUnit& unit);
    IntroWrestlerUnit* GetWrestlerUnit(const Ptr<PlayerState>& player);

    void SetupRandomTagLists();
    void InitTagUnits(const List<Ptr<PlayerState>>& team, int place);
    Ptr<TagIntroData> LoadTagIntroAnimations(const List<Ptr<PlayerState>>& team, int place);
    void LoadTagIntroPrefab(const std::string& first, const std::string& second, int place);
    void LoadTagIntroPackage(const TagIntroAnimationPackage& a, const Ref<TagIntroAnimationPackage>& b, int place);

    List<Ptr<TagIntroData>> TagIntroList;
    int last_random_index = -1;
    List<Ref<Animator>> listFBAnimator;
    Ref<Camera> m_lastCamera; // its entrance is over
    bool p1_used_lights = false, p2_used_lights = false, mIsAnimFinished = false;
};

CONTROLLER_LOADER(BattleWrestlerIntroLoader, WrestlerIntroController, "Battle/Intro")

// Tints a stage and hides parts of it; the triggers of entrances reach its animator, too.
class IntroLightController : public Singleton<IntroLightController> {
    COMPONENT(IntroLightController, Singleton<IntroLightController>)
public:
    Ref<Animator> light_animator() const { return GetComponent<Animator>(); }
    void WrestlerIntroLightControl(const IntroWrestlerUnit& unit);

    List<std::string> introObjToHide_Name; // parts of names
    Color introProp_Color;
};

// On states of entrances: reports their end, once.
class IntroAnimSmb : public StateBehaviour {
    COMPONENT(IntroAnimSmb, StateBehaviour)
public:
    void OnStateEnter(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateUpdate(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateExit(Animator& animator, const StateInfo&, int) override { Complete(animator); } // a long frame has skipped the end

    bool IsCutScene = false;

private:
    void Complete(Animator& animator);

    bool mIsInBattle = false, mAnimCompleted = false;
};
