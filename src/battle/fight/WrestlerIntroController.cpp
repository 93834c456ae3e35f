/*
 * Builds and plays the entrances before a fight, and the one of a recruit in the front end. Init
 * or InitForRecruit hangs model, prop and lights under a place's spawn point and gives the
 * animators controllers filled for that superstar. PlayWrestlerAnims then switches to the place's
 * camera and sets the triggers, while OnAfterAnimation moves the cameras along with their animated
 * nodes. When an entrance is nearly over, IntroAnimSmb tells the panel, freezes the place and has
 * its camera noted, which stays on until the next entrance begins.
 */
#include "battle/fight/WrestlerIntroController.h"

#include "app/assets/LowEndManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/fight/IntroPanelController.h"
#include "battle/fight/WrestlerAnimOffset.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "data/MiscParams.h"
#include "engine/assets/Resources.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/RosterAnimHolder.h"
#include "tutorial/NewbieModularFTUEController.h"

// Which layers the common lights reach: those of the places whose superstars bring no lights of their own.
static constexpr int p1_only = 1 << 13, p2_only = 1 << 14, p1_p2_both = 0, p1_p2_none = p1_only | p2_only;
// Used instead of the superstar's own prop when a team enters against a boss, since several
// superstars share that place.
static constexpr const char* kCommonStage = "Stage_Intro";

DESCRIBE(IntroWrestlerUnit) { FIELDS(Cam, CamAlignNodeAnimator, CamAlignNode, WrestlerSpawnPoint, RampObj, RingObj) }
DESCRIBE(WrestlerIntroController)
{
    TEMPLATE("Battle/Intro");
    ORDER(100);
    FIELDS(IntroWrestlerUnits, RecruitWrestlerUnit, use_json_data)
    OPTIONAL_FIELDS(TagVariationCount, SmallScaleSize, LargeScaleSize, LargeCameraOffset, Default_Lights)
}
DESCRIBE(BattleWrestlerIntroLoader) { SCENE("BattleScene_R50"); }

// Low-end devices keep the ordinary entrances even in a boss battle, so no teammates are placed
// there.
static bool IsTeamAgainstBoss() { return BattleConnectionManager_R50::IsBossBattleMode() && !ZQXLODManager::IsLowEndDevice(); }

Ref<WrestlerIntroController> WrestlerIntroController::Current()
{
    // Inactive objects are searched too, so the controller is found even while its scene is
    // switched off. IntroAnimSmb takes a null result to mean that it is not in a battle.
    const Ref<BattleWrestlerIntroLoader>& loader = BattleWrestlerIntroLoader::Instance();
    return loader ? loader->GetComponentBelow<WrestlerIntroController>(Inactive::Include) : nullptr;
}

// ---- The scene of entrances

void WrestlerIntroController::OnCreated()
{
    // Without following, OnAfterAnimation leaves the cameras where they stand.
    if (ZQXLODManager::IsLowEndDevice()) FollowAnimation = false;
    // Notes the camera's resting pose, to which Reset returns it. This has to happen before Follow
    // first moves the camera, or a pose from the middle of an entrance would become the resting
    // one.
    auto note = [](IntroWrestlerUnit& unit) {
        if (!unit.Cam) return;
        unit.DefaultCamPos = unit.Cam->GetTransform().GetLocalPosition();
        unit.DefaultCamRot = unit.Cam->GetTransform().GetLocalRotation();
    };
    for (IntroWrestlerUnit& unit : IntroWrestlerUnits) note(unit);
    note(RecruitWrestlerUnit);
    const Ref<WrestlerFightCamera>& fight = WrestlerFightCamera::Instance();
    if (!fight) return; // in the front end
    // The entrance cameras take over from the fight camera. The HUD canvas is hidden as well,
    // except on low-end devices.
    if (fight->FightCam) fight->FightCam->SetComponentEnabled(false);
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (hud && !ZQXLODManager::IsLowEndDevice()) hud->EnableBattleHudCanvas(false);
}

void WrestlerIntroController::Init()
{
    // Old models must go before new ones are hung under the same spawn points. The light flags
    // start from false because PlaceLights only ever raises them and DisableDefaultLights reads
    // them at the end.
    ResetWrestlerUnits();
    p1_used_lights = p2_used_lights = false;
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game) return;
    // Player and place share an index, and the shorter list sets the limit. A player without a
    // superstar leaves the place empty.
    for (int i = 0; i < game->AllPlayers.Count() && i < IntroWrestlerUnits.Count(); i++) {
        const Ptr<PlayerState>& player = game->AllPlayers[size_t(i)];
        if (!player || !player->Wrestler) continue;
        // Set before the place is built, because InitIndividualUnit reads it when it notes the
        // user's superstar in listFBSS.
        IntroWrestlerUnits[size_t(i)].Wrestler = player;
        InitIndividualUnit(IntroWrestlerUnits[size_t(i)], *player->Wrestler, /*isRecruit*/ false, /*isPlayers*/ i == 0);
    }
    // Teammates join the user's place, number 0, after the user's own model, so that he gets the
    // middle. They are numbered from 1: the mate at j = 0 gets 1. An id that yields no Form is
    // passed over.
    for (int j = 0; IsTeamAgainstBoss() && j < game->listTeammateFBId.Count() && !IntroWrestlerUnits.empty(); j++) {
        const Ptr<WrestlerItem> mate = New<WrestlerItem>(std::string_view(game->listTeammateFBId[size_t(j)]), 0);
        if (!mate->Form) continue;
        if (j < game->listTeammateFBSkinVisualId.Count() && !game->listTeammateFBSkinVisualId[size_t(j)].empty())
            mate->EquipSkin(game->listTeammateFBSkinVisualId[size_t(j)]);
        InitFakeUnit(IntroWrestlerUnits[0], mate, j + 1);
    }
    // Only now is it known which places brought lights of their own. The roster bundles are let go
    // after this too, once the controllers have been filled from them.
    DisableDefaultLights();
    for (const Ptr<PlayerState>& player : game->AllPlayers)
        if (player && player->Wrestler) player->Wrestler->Form->UnloadRosterAssetBundle();
}

void WrestlerIntroController::InitForRecruit(const Ptr<WrestlerData>& row)
{
    p1_used_lights = p2_used_lights = false;
    // The old recruit is cleared even when row is null, so a call with null just empties the
    // place.
    Reset(RecruitWrestlerUnit);
    const Ptr<WrestlerItem> wrestler = row ? New<WrestlerItem>(row, 0) : nullptr;
    if (!wrestler) return;
    InitIndividualUnit(RecruitWrestlerUnit, *wrestler, /*isRecruit*/ true, /*isPlayers*/ false);
    // The model waits hidden until PlayWrestlerAnims makes it active. The scale is set while it is
    // still active. Scenery and lights are switched off below in the same way, and the lights come
    // back through ActivateAllRecruitLights.
    if (const Ref<SceneObject>& model = RecruitWrestlerUnit.WrestlerObj) {
        if (const Ref<Animator> animator = model->GetComponent<Animator>()) animator->SetFloat("Wrestler_Scale", 1);
        model->SetActive(false);
    }
    ShowBackgroundObjects(false);
    row->UnloadCharacterAssetBundle();
    row->UnloadRosterAssetBundle();
    ActivateAllRecruitLights(false);
}

// ---- One place

Ref<SceneObject> WrestlerIntroController::PlaceModel(IntroWrestlerUnit& unit, const WrestlerItem& wrestler)
{
    const Ptr<TemplateAsset> loaded = As<TemplateAsset>(ZQXResourceManager::LoadResource(
        wrestler.Form->characterAssetBundle(), "Characters/" + wrestler.EntranceTemplate(), AssetBundleType::OnDemandBundle));
    const Ref<SceneObject> model = Instantiate(loaded->GetRoot(), &unit.WrestlerSpawnPoint->GetObject());
    LowEndManager::FixShadersInWrestler(*model);
    if (const Ref<FighterFigure> figure = model->GetComponent<FighterFigure>()) figure->SetLook(FighterLook::Of(wrestler));
    // This looks only at the kind of battle, not at the side, so the boss's model loses its offset
    // components and prop parts just as the team's models do. Only direct children with "Prop" in
    // their names are hidden.
    if (IsTeamAgainstBoss()) {
        if (const Ref<WrestlerAnimOffset> offset = model->GetComponent<WrestlerAnimOffset>()) DestroySoon(offset);
        if (const Ref<FemaleWrestlerAnimOffsetEntrance> offset = model->GetComponent<FemaleWrestlerAnimOffsetEntrance>())
            DestroySoon(offset);
        for (const Ref<SceneObject>& child : model->Children())
            if (child->GetName().find("Prop") != std::string::npos) child->SetActive(false);
    }
    // The model takes the spawn point's layer, which is also the layer PlaceLights gives to the
    // lights of this place. Without it those lights would miss the model.
    EngineExtensions::ChangeLayer(*model, unit.WrestlerSpawnPoint->GetObject().GetLayer());
    return model;
}

static Ptr<AnimatorController> CopyFor(const WrestlerItem& wrestler, const Ptr<AnimatorController>& source)
{
    if (!source) return nullptr;
    // The holder's controllers are shared by all places, so each superstar's clips go into a copy.
    // Filling the source itself would let the second player's clips replace the first's. The
    // holder must exist; callers check that first.
    const Ptr<AnimatorController> controller = source->Copy();
    RosterAnimHolder::Instance()->LoadRosterPackageFromResource(controller, wrestler);
    return controller;
}

void WrestlerIntroController::InitIndividualUnit(IntroWrestlerUnit& unit, const WrestlerItem& wrestler, bool isRecruit, bool isPlayers)
{
    if (!unit.WrestlerSpawnPoint) return;
    Guarded("an entrance", [&] { // what is missing ends the work on this place alone
        unit.WrestlerObj = PlaceModel(unit, wrestler);
        const Ref<RosterAnimHolder>& holder = RosterAnimHolder::Instance();
        // Without the data or the holder the model still stands in its place, but with no
        // controller, prop or lights set here.
        if (!use_json_data || !holder) return;
        // Only the user's place is a team place. The boss keeps his own prop, effect and lights.
        const bool isTeam = IsTeamAgainstBoss() && isPlayers;
        const Ref<Animator> animator = unit.WrestlerObj->GetComponent<Animator>();
        if (animator && !wrestler.IntroWrestlerAnimator().empty()) {
            animator->SetController(CopyFor(wrestler, holder->RosterOverrideController));
            // The two lists grow together, here and in InitFakeUnit, so the same index means the
            // same superstar in both. The number of entries also decides where the next teammate
            // stands.
            if (isTeam) {
                listFBAnimator.Add(animator);
                listFBSS.Add(unit.Wrestler ? unit.Wrestler->Wrestler : nullptr);
            }
        }
        // The camera rig gets its controller even when the superstar names no intro animator, as
        // the camera's path is filled separately from the model's moves.
        if (unit.CamAlignNodeAnimator) unit.CamAlignNodeAnimator->SetController(CopyFor(wrestler, holder->RosterCamOverrideController));

        const std::string prop = isTeam ? kCommonStage : wrestler.IntroProp(),
                          lights = isTeam ? "Intro_Lights_Common_Ring" : wrestler.IntroLights();
        if (!prop.empty()) {
            unit.IntroPropObj = PlaceProp(unit, prop);
            // Leaves the whole build of this place, so a prop that is named but can't be loaded
            // also means no lights of its own. The common lights then go on serving the place.
            if (!unit.IntroPropObj) return;
            const std::string effect = isTeam ? std::string() : wrestler.IntroFX();
            // The effect hangs from the prop's "VFX" child; a prop without one gets no effect, and
            // nothing is loaded for it.
            const Ref<SceneObject> place = effect.empty() ? nullptr : FindChild(*unit.IntroPropObj, "VFX");
            const Ref<SceneObject> source = place ? ZQXResourceManager::LoadTemplate("VFX/Intro/" + effect) : nullptr;
            if (source) Instantiate(source, place);
            // For this group the prop is placed but hidden, so the steps below still find it and
            // give it a layer and a controller.
            if (wrestler.Form->GroupID() == SSGroupMappingLTSDataManager::Instance().GetShortKey("SS_Halvard_Guest"))
                unit.IntroPropObj->SetActive(false);
            // In a fight the list is empty and the loop does nothing. For a recruit only screens
            // whose material has no texture yet are filled, so one already loaded is kept.
            for (const Ref<MeshRenderer>& screen :
                isRecruit ? unit.IntroPropObj->GetComponentsBelow<MeshRenderer>(Inactive::Include) : List<Ref<MeshRenderer>>()) {
                const Ptr<Material> material = screen->GetSharedMaterial();
                if (material && material->GetName().find("Arena_Screens") != std::string::npos && !material->GetTexture())
                    SharedSpritesHolder::LoadArenaTexture("", material);
            }
            EngineExtensions::ChangeLayer(*unit.IntroPropObj, unit.WrestlerSpawnPoint->GetObject().GetLayer());
            unit.RingAnim = unit.IntroPropObj->GetComponent<Animator>();
            if (unit.RingAnim) unit.RingAnim->SetController(CopyFor(wrestler, holder->RosterRopeOverrideController));
        }
        // On low-end devices the light flags stay false, so the common lights go on reaching both
        // places.
        if (!lights.empty() && !ZQXLODManager::IsLowEndDevice()) PlaceLights(unit, wrestler, lights);
    });
}

Ref<SceneObject> WrestlerIntroController::PlaceProp(IntroWrestlerUnit& unit, const std::string& name)
{
    const MiscParams& params = MiscParams::Instance();
    Ref<SceneObject> source;
    // The bundled arena is used only when it is enabled and the tutorial is completed. If the prop
    // is missing from it, the result is null; the legacy folder is not tried.
    if (params.IsBattleEnvEnable && NewbieModularFTUEController::IsModularFTUECompleted()) {
        const Ptr<TemplateAsset> loaded =
            As<TemplateAsset>(ZQXResourceManager::LoadResource(SpindleAssetBundleDownloader::Instance()->arenaBundle(),
                "Arena/" + params.BattleEnvName + "/" + name, AssetBundleType::OnDemandBundle, true));
        source = loaded ? loaded->GetRoot() : nullptr;
    } else {
        const std::string folder = "Environment/Arena/Legacy/";
        // The name for the current level is tried first, then the plain name.
        source = ZQXResourceManager::LoadTemplate(folder + ZQXSceneManager::GetLevelName(name));
        if (!source) source = ZQXResourceManager::LoadTemplate(folder + name); // one that suits all devices
    }
    if (!source) return nullptr;
    const Ref<SceneObject> stage = Instantiate(source, &unit.WrestlerSpawnPoint->GetObject());
    stage->GetTransform().SetRotation({}); // opponents face the other way, but what stands behind them stays there
    return stage;
}

// Each light reaches its own layer alone.
static void SetLightCullingLayerRecursively(SceneObject& object, int layer)
{
    object.SetLayer(layer);
    // Layer 13 gives 1 << 13, the same bit as p1_only. The remainder keeps the shift below 32, the
    // width of the mask.
    if (const Ref<Light> light = object.GetComponent<Light>()) light->SetCullingMask(1 << (layer % 32));
    for (const Ref<SceneObject>& child : object.Children()) SetLightCullingLayerRecursively(*child, layer);
}

void WrestlerIntroController::PlaceLights(IntroWrestlerUnit& unit, const WrestlerItem& wrestler, const std::string& name)
{
    // Two folders are tried in turn. If neither has the lights, the flags stay as they are and the
    // common lights keep serving this place.
    Ref<SceneObject> source = ZQXResourceManager::LoadTemplate("Lights/" + name);
    if (!source) source = ZQXResourceManager::LoadTemplate("Environment/Lights/" + name);
    if (!source) return;
    unit.IntroLightObj = Instantiate(source, &unit.WrestlerSpawnPoint->GetObject());
    // This tints and hides parts of unit.IntroPropObj, so the prop has to be placed before the
    // lights.
    if (const Ref<IntroLightController> control = unit.IntroLightObj->GetComponent<IntroLightController>())
        control->WrestlerIntroLightControl(unit);
    SetLightCullingLayerRecursively(*unit.IntroLightObj, unit.WrestlerSpawnPoint->GetObject().GetLayer());

    auto isOf = [&](PlayerType side) {
        const Ptr<PlayerState> player = LKGame_R50::InRing(side);
        // Compares the object itself, not its contents, so two players with the same superstar are
        // still told apart. It works because Init passes the very item the player holds.
        return player && player->Wrestler.get() == &wrestler;
    };
    const bool isUsers = isOf(PlayerType::User), isOpponents = isOf(PlayerType::Opponent);
    // In a battle the user's superstar raises the first flag and the opponent's the second; one
    // that belongs to neither raises both. Outside a battle only the first is raised.
    if (!SceneFlowManager::InBattleScene() || isUsers || !isOpponents) p1_used_lights = true;
    if (SceneFlowManager::InBattleScene() && !isUsers) p2_used_lights = true;
}

void WrestlerIntroController::InitFakeUnit(IntroWrestlerUnit& unit, const Ptr<WrestlerItem>& wrestler, int number)
{
    if (!unit.WrestlerSpawnPoint) return;
    Guarded("a teammate's entrance", [&] {
        const Ref<SceneObject> model = PlaceModel(unit, *wrestler);
        // Counted before this teammate is added. With the user's animator already listed, the
        // first mate gets step 1 and stands at x -0.62, z 0.3; the second gets step 2 and stands
        // at 0.62, 0.6; the third at -0.62, 0.9. Odd steps go to one side and even ones to the
        // other.
        const int step = listFBAnimator.Count();        // the first one in the middle, the others beside and a little behind
        constexpr float kApart = 0.62f, kBehind = 0.3f; // m
        if (step > 0) model->GetTransform().SetLocalPosition({step % 2 ? -kApart : kApart, 0, kBehind * float(step)});
        const Ref<Animator> animator = model->GetComponent<Animator>();
        if (!animator || !RosterAnimHolder::Instance()) return;
        animator->SetController(CopyFor(*wrestler, RosterAnimHolder::Instance()->RosterOverrideController));
        animator->SetInt("Faction_Boss_Index", number);
        listFBAnimator.Add(animator);
        listFBSS.Add(wrestler);
    });
}

void WrestlerIntroController::DisableDefaultLights()
{
    // A place with its own lights is taken out of the common ones. If only the first place has
    // lights, the mask is 1 << 14 and the common lights reach the second alone. If both have, it
    // is 0; if neither has, both bits are set.
    const int mask = p1_used_lights && p2_used_lights ? p1_p2_both : p1_used_lights ? p2_only : p2_used_lights ? p1_only : p1_p2_none;
    for (const Ref<Light>& light : Default_Lights)
        if (light) light->SetCullingMask(mask);
}

void WrestlerIntroController::ResetWrestlerUnits()
{
    for (IntroWrestlerUnit& unit : IntroWrestlerUnits)
        if (unit.Cam) Reset(unit);
    // The recruit's place is left alone in the battle scene.
    if (!SceneFlowManager::InBattleScene()) Reset(RecruitWrestlerUnit);
}

void WrestlerIntroController::Reset(IntroWrestlerUnit& unit)
{
    // Drops the references before the objects go, so nothing here points at a model about to be
    // destroyed. Model, prop and lights all hang under the spawn point, so clearing its children
    // removes them together.
    unit.Wrestler = unit.TagPartner = nullptr;
    unit.WrestlerObj = unit.TagPartnerObj = unit.IntroPropObj = unit.IntroLightObj = nullptr;
    unit.RingAnim = nullptr;
    if (unit.Cam) {
        unit.Cam->GetTransform().SetLocalPosition(unit.DefaultCamPos);
        unit.Cam->GetTransform().SetLocalRotation(unit.DefaultCamRot);
    }
    if (!unit.WrestlerSpawnPoint) return;
    for (const Ref<SceneObject>& child : unit.WrestlerSpawnPoint->GetObject().Children()) DestroySoon(child);
}

// ---- Playing

IntroWrestlerUnit* WrestlerIntroController::GetWrestlerUnit(const Ptr<PlayerState>& player)
{
    // A null player finds nothing, even though empty places hold a null Wrestler as well.
    for (IntroWrestlerUnit& unit : IntroWrestlerUnits)
        if (player && unit.Wrestler == player) return &unit;
    return nullptr;
}

// Returns 1 if an entrance was started and 0 if none was. The camera is switched before any
// trigger is set, so the first frames already come from the right place.
int WrestlerIntroController::PlayWrestlerAnims(const std::string& trigger, const Ptr<PlayerState>& player, int playerIndex)
{
    IntroWrestlerUnit* unit = GetWrestlerUnit(player);
    if (!unit || !unit->WrestlerObj) return 0;
    Show(*unit);
    const Ref<Animator>& rig = unit->CamAlignNodeAnimator;
    if (rig) rig->SetInt("Player_ID", playerIndex);
    // The boss, like everyone in an ordinary battle, enters alone with the given trigger.
    if (!IsTeamAgainstBoss() || player->Type != PlayerType::User) return PlayWrestlerAnims(trigger, *unit);
    // The whole team enters at once on the call for index 0. Calls for other indices return 0,
    // which keeps the same entrance from being triggered again.
    if (playerIndex != 0 || listFBAnimator.empty()) return 0;
    for (const Ref<Animator>& animator : listFBAnimator)
        if (animator) animator->SetTrigger("Faction_Boss_Intro");
    if (rig) {
        // The rig is told how many superstars take part before its trigger is set: the user with
        // two teammates makes 3. The result is still 1, as the team counts as one entrance.
        rig->SetInt("Faction_Boss_Player", listFBAnimator.Count());
        rig->SetTrigger("Faction_Boss_Intro");
    }
    return 1;
}

int WrestlerIntroController::PlayWrestlerAnims(const std::string& trigger, IntroWrestlerUnit& unit)
{
    if (!unit.WrestlerObj) return 0;
    // A recruit's model was left hidden by InitForRecruit and has to be active before its animator
    // can take the trigger.
    unit.WrestlerObj->SetActive(true);
    const Ref<IntroLightController>& lights = IntroLightController::Instance();
    const Ref<Animator> model = unit.WrestlerObj->GetComponent<Animator>();
    // Model, lights, camera rig and ring get the same trigger in one go, so they start together.
    // Those that are absent are skipped, but only a model with an animator makes the result 1.
    for (const Ref<Animator>& animator : {model, lights ? lights->light_animator() : nullptr, unit.CamAlignNodeAnimator, unit.RingAnim})
        if (animator) animator->SetTrigger(trigger);
    return model ? 1 : 0;
}

// Freezes the place on its last pose.
void WrestlerIntroController::PauseAll(const SceneObject& model)
{
    // The parent is the spawn point, so the prop, the lights and any teammates stop along with the
    // model.
    const Ref<SceneObject> place = model.GetParent();
    if (!place) return;
    for (const Ref<Particles>& particles : place->GetComponentsBelow<Particles>()) particles->Pause();
    for (const Ref<Animator>& animator : place->GetComponentsBelow<Animator>()) animator->SetSpeed(0);
}

void WrestlerIntroController::DisableCameraAfterIntroAnim(const Animator& animator)
{
    // Switches nothing off yet: the camera is only noted, and Show turns it off when the next
    // entrance has a camera to take over. Until then the last picture stays. A teammate's animator
    // matches no WrestlerObj and so changes nothing.
    for (IntroWrestlerUnit& unit : IntroWrestlerUnits)
        if (unit.Cam && unit.WrestlerObj.get() == &animator.GetObject()) m_lastCamera = unit.Cam;
}

void WrestlerIntroController::Show(const IntroWrestlerUnit& unit)
{
    // Off first, then on: if the same place plays twice in a row, its camera still ends up
    // enabled.
    if (m_lastCamera) m_lastCamera->SetComponentEnabled(false);
    m_lastCamera = nullptr;
    if (unit.Cam) unit.Cam->SetComponentEnabled(true);
}

void WrestlerIntroController::Follow(const IntroWrestlerUnit& unit)
{
    if (!unit.Cam || !unit.CamAlignNode) return;
    unit.Cam->GetTransform().SetPosition(unit.CamAlignNode->GetPosition());
    // The half turn about the node's own Y axis is needed because the node and the camera look in
    // opposite directions. Multiplied on the right, it keeps to the node's axes even when the node
    // is tilted.
    unit.Cam->GetTransform().SetRotation(unit.CamAlignNode->GetRotation() * Quaternion::FromEuler({0, 180, 0}));
}

void WrestlerIntroController::OnAfterAnimation()
{
    // One switch serves all places. The cameras copy their nodes after the animators have moved
    // them; done earlier, they would trail a frame behind.
    if (!FollowAnimation) return;
    for (const IntroWrestlerUnit& unit : IntroWrestlerUnits) Follow(unit);
    if (SceneFlowManager::InFrontEnd()) Follow(RecruitWrestlerUnit);
}

// ---- Cameras and scenery

void WrestlerIntroController::EnableIntroCameras(bool enable, bool isRecruit)
{
    if (isRecruit && RecruitWrestlerUnit.Cam) RecruitWrestlerUnit.Cam->SetComponentEnabled(enable);
    // Either the recruit's camera or the first two places' cameras are switched, never both kinds
    // in one call. FollowAnimation changes in both cases, so disabled cameras no longer follow.
    for (int i = 0; !isRecruit && i < 2 && i < IntroWrestlerUnits.Count(); i++)
        if (IntroWrestlerUnits[size_t(i)].Cam) IntroWrestlerUnits[size_t(i)].Cam->SetComponentEnabled(enable);
    FollowAnimation = enable;
}

void WrestlerIntroController::ShowBackgroundObjects(bool show)
{
    // Each object may be missing, such as the prop of a place not yet built, so each is checked by
    // itself.
    auto apply = [show](const IntroWrestlerUnit& unit) {
        for (const Ref<SceneObject>& object : {unit.RampObj, unit.RingObj, unit.IntroPropObj})
            if (object) object->SetActive(show);
    };
    for (const IntroWrestlerUnit& unit : IntroWrestlerUnits) apply(unit);
    apply(RecruitWrestlerUnit);
}

void WrestlerIntroController::ActivateAllRecruitLights(bool on)
{
    if (RecruitWrestlerUnit.IntroLightObj) RecruitWrestlerUnit.IntroLightObj->SetActive(on);
}

void WrestlerIntroController::RemoveRenderTargetFromIntroCameras()
{
    for (const IntroWrestlerUnit& unit : IntroWrestlerUnits)
        if (unit.Cam) unit.Cam->SetTarget(nullptr);
}

void WrestlerIntroController::RemoveIntroCam()
{
    // Goes one level above the animator, so that the whole camera rig is removed and not just its
    // animated node.
    for (const IntroWrestlerUnit& unit : IntroWrestlerUnits)
        if (const Ref<SceneObject> rig = unit.CamAlignNodeAnimator ? unit.CamAlignNodeAnimator->GetObject().GetParent() : nullptr)
            DestroySoon(rig);
}

void WrestlerIntroController::EnableCloth(bool enable, const Ref<SceneObject>& model)
{
    if (!model) return;
    // Includes cloth on hidden parts, so it is already in the right state when those parts are
    // shown.
    for (const Ref<Cloth>& cloth : model->GetComponentsBelow<Cloth>(Inactive::Include)) cloth->SetComponentEnabled(enable);
}

void WrestlerIntroController::CheckForFireworkObject(const Ref<SceneObject>& object, bool skip)
{
    // With skip set the fireworks are left as they are; otherwise they are switched off.
    if (skip || !object) return;
    if (const Ref<SceneObject> fireworks = FindChild(*object, "FX_Fireworks")) fireworks->SetActive(false);
}

void WrestlerIntroController::LoadLeagueSpecificTexture(const Ref<Transform>& parent)
{
    const Ref<SceneObject> screens = parent ? FindChild(parent->GetObject(), "Arena_Screens") : nullptr;
    const Ref<Renderer> renderer = screens ? screens->GetComponent<Renderer>() : nullptr;
    if (!renderer || !renderer->GetSharedMaterial()) return;
    const GameStateData& state = PlayerInfoScript::State();
    const bool isSurvival =
        state.CurrentActiveQuest && state.CurrentActiveQuest->ListSubMatchType().Contains(SpecialSubMatchType::Survival);
    const std::string arena = state.CurrentActiveQuestChapter ? std::string(state.CurrentActiveQuestChapter->Arena()) : std::string();
    // Survival goes before the chapter: a survival match in a chapter with its own arena still
    // shows "Arena_Survival". The texture goes into the shared material, so whatever else uses
    // that material shows it too.
    SharedSpritesHolder::LoadArenaTexture(isSurvival ? "Arena_Survival" : arena, renderer->GetSharedMaterial());
}

// ---- Lights of a superstar

DESCRIBE(IntroLightController)
{
    FIELDS(introProp_Color)
    OPTIONAL_FIELDS(introObjToHide_Name)
}

void IntroLightController::WrestlerIntroLightControl(const IntroWrestlerUnit& unit)
{
    if (!unit.IntroPropObj) return;
    for (const Ref<SceneObject>& part : FindNamesBelow(*unit.IntroPropObj, "")) {
        const Ref<Renderer> renderer = part->GetComponent<Renderer>();
        const Ptr<Material> material = renderer ? renderer->GetSharedMaterial() : nullptr;
        // The name is read from the shared material, but the tint goes to the material GetMaterial
        // gives for this renderer.
        if (material && material->GetName().find("Arena_Intro") != std::string::npos)
            renderer->GetMaterial()->SetColor("_TintColor", introProp_Color);
        // Fragments are enough: an entry "Ramp" hides "Ramp_Left" too.
        for (const std::string& name : introObjToHide_Name)
            if (part->GetName().find(name) != std::string::npos) part->SetActive(false);
    }
}

// ---- The end of an entrance

DESCRIBE(IntroAnimSmb) { FIELDS(IsCutScene) }

void IntroAnimSmb::OnStateEnter(Animator&, const StateInfo&, int)
{
    mIsInBattle = bool(WrestlerIntroController::Current());
    // In a battle each entry into the state may complete anew. Outside one the flag is not cleared
    // here, so a cutscene that has completed stays so.
    if (mIsInBattle) mAnimCompleted = false;
}

void IntroAnimSmb::OnStateUpdate(Animator& animator, const StateInfo& state, int)
{
    // Just short of the end, so the pose is frozen before the state can move on: a clip of 3 s
    // counts as done at 2.97 s. The updates after that reach Complete again, where mAnimCompleted
    // stops them.
    if (state.normalizedTime >= 0.99f) Complete(animator);
}

void IntroAnimSmb::Complete(Animator& animator)
{
    if (mAnimCompleted || !(mIsInBattle || IsCutScene)) return;
    mAnimCompleted = true;
    if (mIsInBattle)
        if (const Ref<IntroPanelController> panel = IntroPanelController::Current()) panel->SetCurrentAnimationDone();
    // In a battle the scene comes from the loader. A cutscene has none, so the controller is
    // looked for above the animator, and without one the work ends here.
    const Ref<WrestlerIntroController> scene =
        mIsInBattle ? WrestlerIntroController::Current() : animator.GetObject().GetComponentAbove<WrestlerIntroController>();
    if (!scene) return;
    scene->PauseAll(animator.GetObject());
    scene->DisableCameraAfterIntroAnim(animator);
}
