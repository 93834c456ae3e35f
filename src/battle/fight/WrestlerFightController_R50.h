#pragma once
#include "battle/fight/FightStage.h"
#include "core/Singleton.h"
#include "engine/core/Completion.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"

class AbilityAnimationPackage;
class AbilityData;
class AnimationClip;
class Animator;
class AnimatorController;
class BossAbilityData;
class BossBreakerData;
class IdleAnimationPackage;
class Material;
class MeshRenderer;
class PlayerState;
class Renderer;
class Texture;
class VictoryAnimData;
class VictoryAnimationPackage;
class WrestlerModel;
enum class GameState : int;
enum class PlayerType : int;
struct MoveActors;
struct MoveKind;

// Layers of a superstar's animator: own size, then that of the other.
ENUM(WrestlerLayerIndex, medium_to_medium = 0, small_to_small, small_to_medium, small_to_large, medium_to_small, medium_to_large,
    large_to_small, large_to_medium, large_to_large, face)

// The fight in the ring: owns the superstars' models, arena and animations, and turns what the battle asks for into
// parameters and triggers of three kinds of animators: the superstars', the camera rig's and the ring's. Their states report
// the end of a sequence; the one pending callback runs in the frame after that.
class WrestlerFightController_R50 : public Singleton<WrestlerFightController_R50>, public FightStage {
    COMPONENT(WrestlerFightController_R50, Singleton<WrestlerFightController_R50>)
public:
    // ---- The end of a sequence. Whoever starts one puts a callback here; one that another replaces is called, too.
    Completion<> mAnimSequenceFinishCallback;
    void SetAnimSequenceFinishCallback(Completion<> done) { mAnimSequenceFinishCallback = std::move(done); }
    void OnAnimSequenceCompleted() override;
    bool IsAnimSequenceFinished() const { return mIsAnimSequenceFinished; }

    // ---- Moves. `tier` below 0: none. `data`: of a superstar's move, else none.
    void PlayWrestlerAnims(const std::string& triggerName, PlayerType attacker, float var, int tier, const Ptr<AbilityData>& data);
    void ForceTriggerAllWrestlers(const std::string& trigger) override;
    void TriggerEnvironment(const std::string& trigger);
    void SetChargeTrigger();
    Routine ResetRingPosition(); // before a dodge: whoever lies, or leans in a corner, stands in the middle again
    void ActivateMultiActorWrestler(const Ref<WrestlerModel>& model, bool active);
    void CleanupMultiActorAnimations();
    void SetAnimEventInterrupt(bool interrupt) { mAnimEventInterrupt = interrupt; }
    bool GetAnimEventInterrupt() const { return mAnimEventInterrupt; }

    // ---- What states and camera ask
    bool MayGetUp(int playerID) const override;
    BodyGroup FindPlayerSize(const SceneObject& model) const override;
    Ref<WrestlerModel> GetFirstModel() const override { return Wrestlers[0]; }
    float GetSkipValue() const override { return wrestler_anim_skip_value; }

    // ---- What the animators know of the battle
    void UpdateMechanimTurnIndex(int playerIndex);
    void SetAttackerVariationToCamera(float var);
    void SetPinAlert(bool alert);
    void BroadcastExtraTurn(bool extraTurn);
    void RegisterTierIndex(int tier); // from 1
    void UpdateMechanimPlayerIndex(bool setIdle);
    void EnsureIndexStatus(bool setIdle);
    void PrintCurrentIndexStatus(GameState state);
    void UpdateMechanimSizeIndex();
    void UpdateMechanimLayersForSize(int p1Index, int p2Index); // -1: the active model
    void ResetMechanimLayersForSize(int p1Index, int p2Index);
    void UpdateWrestlerSwitch();
    void EmptyResetNonActiveWrestlers();

    // ---- Places
    void SetWrestlersRotation(int playerIndex) override;
    void SetWrestlersRotation(const Ref<Animator>& fighter, bool isIdle, bool isCharge);
    void ResetWrestlerRotationsOnTurn() override;
    void FlipCamera(bool flip) override;
    void FlipEnvironment(bool flip) override;
    void NormalizeAllWrestlerSizeTransform();
    void SetWrestlersInSlowMotion(bool slow);

    // ---- Props, and objects by name, inactive ones included
    void InitAbilityProp();
    static Ref<Transform> FindChildObject(const Ref<Transform>& parent, const std::string& name, bool contains);
    static void HideChildObject(const Ref<Transform>& parent, const std::string& name, const std::string& exception, bool contains);
    static Ref<Transform> FindAbilityProp(const Ref<Transform>& parent);

    // ---- The arena
    Routine LoadArena();
    void LoadPremoveArena(Ptr<PlayerState> player, Completion<> done);
    void DestroySS();
    Ref<Animator> GetEnvironmentAnim() const override { return mEnvironmentAnim; }

    // ---- Animation packages: first every player's names, then, after the arena, the packages themselves
    void PopulateAbilityAnimationList(const Ptr<PlayerState>& player);
    void LoadRuntimeAbilityAnimations();
    void LoadRuntimeIdleAnimations();
    Routine LoadRuntimeVictoryAnimations();
    Ptr<VictoryAnimData> GetRandomVictory() const; // of those that suit this match; may be none
    static Ptr<VictoryAnimData> FindExlusiveVictory(const List<Ptr<PlayerState>>& team, bool mustMatch, int targetIndex);
    void LoadAnimationPackage2(VictoryAnimationPackage& package, const Ref<Animator>& target, int slot, bool excludeA);
    int GetRuntimeAnimationListIndex(const std::string& triggerName) const;

    // ---- The end of a match, and boss battles
    float GetScaleDataFromWrestler(PlayerType side, int index);
    void StartVictoryAnimation(PlayerType winner, float variation);
    float GetVictoryAnimLength();
    void SubscribePlayerTurnEndedEvent();
    void UnSubscribePlayerTurnEndedEvent();
    void SpeedUpAnimInBossMode();
    void ForceSSIdleForBossMode();
    void PlayBossElimination();
    void SetTriggerAnimBossDefeat(bool active, Completion<> done = nullptr);
    void SetTriggerAnimBossOut(Completion<> done);
    void SetupBossBreakerAnim3SS(const std::string& trigger);
    void TriggerBossBreakerAnim3SS();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Who owns an animation of this battle: one of the three.
    struct AnimationOwner {
        Ptr<AbilityData> ability;
        Ptr<BossAbilityData> bossAbility;
        Ptr<BossBreakerData> bossBreaker;
    };

    List<Ref<WrestlerModel>> Wrestlers{{}, {}};                   // in the ring, by side
    List<Ref<WrestlerModel>> AllWrestlers;                        // in the order of the battle's `AllPlayers`
    List<List<Ref<WrestlerModel>>> WrestlersByType{{}, {}};       // by side, in the order of the team
    Map<std::string, AnimationOwner> RuntimeAbilityAnimationDict; // its order counts: a place is an animator's index, one more a clip slot
    List<Ptr<VictoryAnimData>> VictoryList;

    List<Ref<Transform>> WrestlerSpawnPoints; // by side; turned towards who acts
    Ref<Transform> BackgroundSpawnPoint, RingSpawnPoint, PremoveSpawnPoint;
    Ref<SceneObject> EnvironmentObj; // the ring
    Ref<Animator> mEnvironmentAnim;
    Ref<SceneObject> VictoryNode, VictoryNode_TagA, VictoryNode_TagB;
    Vector3 VictoryBackgroundRotation;
    Ref<SceneObject> legacyArena, lightObject, ArenaRingPostObj;
    std::string BackgroundVFX_HirezResourceName;
    Ptr<Material> ArenaMaterial;
    Ref<MeshRenderer> mScreenLogoMeshRender;
    List<Ptr<Texture>> mScreenLogoTextures; // by the quest's type of logo

    List<int> ComboVariationCount; // by tier of attack
    int PinVariationCount = 3, VictoryVariationCount = 3;
    bool AllowTurnInterrupt = true;
    bool mAnimEventInterrupt = false;
    PlayerType DrivingPlayer = PlayerType(0); // who played the last move
    float wrestler_anim_skip_value = 0.1f;
    std::string dodgedAbilityID;
    bool IsPinBossDefeat = false;
    bool isPlayingAnim3SS = false; // a boss breaker waits for its third actor

private:
    void ProcessAnimTriggerReference(const MoveKind& kind, const MoveActors& actors, int index);
    Routine ResetRingPositionThenDodge(MoveActors actors);
    void PlayDodgeAnim(const MoveActors& actors);
    bool StandsStill();
    void ShowHealth();
    void PairFigures();
    void ChooseWhoLeaves();

    // The arena
    void DressArena(const Ref<SceneObject>& arena, bool isGuest);
    void SpawnArenaFXForHirez();
    void HideArenaScreensForLowRez();
    void LoadLeagueSpecificTexture();
    void LoadArenaRingPostTexture(const std::string& texture);

    // Packages
    Routine LoadRuntimeAbilityAnimationsCo();
    Routine LoadBossRuntimeAbilityAnimSingleCo(int index, std::string name, Ptr<BossAbilityData> row);
    Routine LoadBossBreakerRuntimeAbilityAnimSingleCo(int index, std::string name, Ptr<BossBreakerData> row);
    Routine LoadVictoryAnimations(List<Ptr<PlayerState>> team, int side);
    Routine LoadVictoryPrefab(Ptr<VictoryAnimData> row, int side, bool excludeA);
    bool AreThereAnyPlayersOfThisSize(PlayerType side, int bodySize);
    void SetupRandomVictoryLists();

    Routine SpeedUpAnimCallback_IE();

    bool mIsAnimSequenceFinished = false;
    double m_restsSince = -1; // game time since which a sequence stands still
    Ref<SceneObject> m_premoveArena;
    Ref<WrestlerModel> m_premoveModel;
    Ptr<PlayerState> m_premovePlayer;
};
