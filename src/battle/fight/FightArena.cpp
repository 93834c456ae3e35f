// WrestlerFightController_R50: the arena, and the stage on which a superstar shows off before a move.
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/LoadingScreenController.h"
#include "battle/fight/AnimationBattleScene.h"
#include "battle/fight/WrestlerAnimOffset.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Device.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/effects/VFXManager.h"

static constexpr const char* ARENA_SURVIVAL_TEXTURE_NAME = "Arena_Survival";

// An arena that was downloaded for a season takes the place of the usual one, once the player is past the first steps.
static bool UsesGuestArena() { return MiscParams::Instance().IsBattleEnvEnable && NewbieModularFTUEController::IsModularFTUECompleted(); }

static Ref<SceneObject> LoadGuestArena()
{
    const Ref<SpindleAssetBundleDownloader>& downloader = SpindleAssetBundleDownloader::Instance();
    const Ptr<TemplateAsset> loaded = As<TemplateAsset>(ZQXResourceManager::LoadResource(downloader ? downloader->arenaBundle() : nullptr,
        "Arena/" + MiscParams::Instance().BattleEnvName + "/Arena", AssetBundleType::OnDemandBundle, !ZQXLODManager::IsLowEndDevice()));
    return loaded ? loaded->GetRoot() : nullptr;
}

static Ref<SceneObject> PartOf(const Ref<SceneObject>& parent, const char* name)
{
    const Ref<SceneObject> part = parent ? FindChild(*parent, name) : nullptr;
    if (parent && !part) LogWarning("The arena has no " + std::string(name));
    return part;
}

// ---- The arena

// The battle waits for its end: what is missing is left out.
Routine WrestlerFightController_R50::LoadArena()
{
    while (LoadingScreenController::Instance() && !LoadingScreenController::Instance()->IsPreloadDone()) co_await NextFrame();
    const Ref<SceneObject> guest = UsesGuestArena() ? LoadGuestArena() : nullptr;
    const bool isGuest = bool(guest); // the usual arena, with its light, takes the place of one that does not load
    const Ref<SceneObject> source = isGuest ? guest : legacyArena;
    if (source) {
        const Ref<SceneObject> arena = Instantiate(source, RingSpawnPoint ? &RingSpawnPoint->GetObject() : &GetObject());
        arena->SetName("Arena");
        DressArena(arena, isGuest);
    } else LogWarning("The battle has no arena.");
    if (ZQXLODManager::IsLowEndDevice()) HideArenaScreensForLowRez();
    else {
        Device::Settings().quality = 1;
        SpawnArenaFXForHirez();
    }
    if (EnvironmentObj) mEnvironmentAnim = EnvironmentObj->GetComponent<Animator>();
    if (!ZQXLODManager::IsLowEndDevice()) LoadLeagueSpecificTexture();
}

void WrestlerFightController_R50::DressArena(const Ref<SceneObject>& arena, bool isGuest)
{
    if (const Ref<SceneObject> ring = PartOf(arena, "Ring_RopeSeparate")) EnvironmentObj = ring;
    if (const Ref<SceneObject> background = PartOf(arena, "BackgroundSpawnPoint")) {
        BackgroundSpawnPoint = &background->GetTransform();
        const Ref<SceneObject> screens = PartOf(background, "Arena_Screens");
        const Ref<Renderer> renderer = screens ? screens->GetComponent<Renderer>() : nullptr;
        ArenaMaterial = renderer ? renderer->GetSharedMaterial() : nullptr;
    }
    ArenaRingPostObj = isGuest ? nullptr : PartOf(EnvironmentObj, "Arena_Screens_Post");
    if (lightObject) lightObject->SetActive(!isGuest);
}

void WrestlerFightController_R50::SpawnArenaFXForHirez()
{
    if (MiscParams::Instance().IsBattleEnvEnable || BackgroundVFX_HirezResourceName.empty()) return;
    const Ref<SceneObject> effect = ZQXResourceManager::LoadTemplate(BackgroundVFX_HirezResourceName);
    if (!effect || !BackgroundSpawnPoint) return;
    Instantiate(effect, &BackgroundSpawnPoint->GetObject())->GetTransform().SetLocalEulerAngles({-90, 90, 0});
}

void WrestlerFightController_R50::HideArenaScreensForLowRez()
{
    if (!BackgroundSpawnPoint) return;
    for (const Ref<SceneObject>& screens : FindNamesBelow(BackgroundSpawnPoint->GetObject(), "Arena_Screens"))
        if (screens->IsActive()) screens->SetActive(false);
}

void WrestlerFightController_R50::LoadLeagueSpecificTexture()
{
    if (!ArenaMaterial) return;
    const GameStateData& state = PlayerInfoScript::State();
    std::string texture = state.CurrentActiveQuestChapter ? std::string(state.CurrentActiveQuestChapter->Arena()) : std::string();
    if (state.CurrentActiveQuest && state.CurrentActiveQuest->ListSubMatchType().Contains(SpecialSubMatchType::Survival))
        texture = ARENA_SURVIVAL_TEXTURE_NAME;
    SharedSpritesHolder::LoadArenaTexture(texture, ArenaMaterial);
    LoadArenaRingPostTexture(texture);
}

void WrestlerFightController_R50::LoadArenaRingPostTexture(const std::string& texture)
{
    if (!ArenaRingPostObj) return;
    for (const Ref<Renderer>& renderer : ArenaRingPostObj->GetComponentsBelow<Renderer>())
        if (const Ptr<Material> material = renderer->GetSharedMaterial()) SharedSpritesHolder::LoadArenaTexture(texture, material);
}

// A half-turn of the ring.
void WrestlerFightController_R50::FlipEnvironment(bool flip)
{
    if (!EnvironmentObj) return;
    Vector3 scale = EnvironmentObj->GetTransform().GetLocalScale();
    scale.x = scale.z = flip ? -1 : 1;
    EnvironmentObj->GetTransform().SetLocalScale(scale);
}

// ---- Before a move

void WrestlerFightController_R50::LoadPremoveArena(Ptr<PlayerState> player, Completion<> done)
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    if (!PremoveSpawnPoint || !player || !camera || !camera->FightCam) return done();
    if (m_premovePlayer) {
        if (m_premoveModel) DestroySoon(&m_premoveModel->GetObject());
        DestroySoon(m_premoveArena);
        m_premoveModel = nullptr;
        m_premoveArena = nullptr;
    }
    m_premovePlayer = player;
    Ref<SceneObject> source = UsesGuestArena() ? LoadGuestArena() : nullptr;
    const bool isGuest = bool(source);
    if (!source) source = legacyArena;
    if (!source) return done();
    m_premoveArena = Instantiate(source, &PremoveSpawnPoint->GetObject());
    m_premoveArena->SetName("Premove");
    if (const Ref<SceneObject> lights = isGuest ? FindChild(*m_premoveArena, "Lights_BattleScene_R") : nullptr) lights->SetActive(false);

    const bool isUser = player->GetPlayerIndex() == 0;
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const List<Ref<WrestlerModel>>& team = WrestlersByType[isUser ? 0 : 1];
    const int place = !game ? 0 : isUser ? game->currentPlayerIndex : game->currentOpponentIndex;
    const Ref<WrestlerModel> original = place >= 0 && place < team.Count() ? team[size_t(place)] : nullptr;
    if (!original) return done();
    auto putBefore = [&](SceneObject& object) {
        object.GetTransform().SetLocalEulerAngles({0, 180, 0});
        object.GetTransform().SetLocalPosition({});
    };
    m_premoveModel = Instantiate(original, m_premoveArena);
    putBefore(m_premoveModel->GetObject());
    if (const Ref<FemaleWrestlerAnimOffset> offset = m_premoveModel->GetComponent<FemaleWrestlerAnimOffset>())
        offset->shouldUpdateOffsetPosition = false;

    const int classIndex = player->Wrestler ? player->Wrestler->GetClassIndex() : 0;
    const Ref<VFXManager> effects = VFXManager::Instance();
    const List<Ref<SceneObject>> premoves = effects ? effects->vfx_premoves : List<Ref<SceneObject>>();
    if (const Ref<SceneObject> effect = premoves.empty() ? nullptr : premoves[size_t(std::clamp(classIndex, 0, premoves.Count() - 1))])
        putBefore(*Instantiate(effect, m_premoveArena));

    if (const Ref<Animator>& animator = m_premoveModel->animator) {
        animator->SetTrigger("Premove");
        animator->SetInt("PremoveClass", classIndex);
    }
    Transform& eye = camera->FightCam->GetTransform();
    const Vector3 before = eye.GetPosition();
    eye.SetPosition(PremoveSpawnPoint->GetPosition());
    camera->SetPremoveCameraTrigger();
    const Callback<> finish = Bind(this, [before, done](WrestlerFightController_R50& self) {
        const Ref<WrestlerFightCamera>& fightCamera = WrestlerFightCamera::Instance();
        if (fightCamera && fightCamera->FightCam) fightCamera->FightCam->GetTransform().SetPosition(before);
        done();
        if (self.m_premoveArena) self.m_premoveArena->SetActive(false);
    });
    mAnimSequenceFinishCallback = finish;
}

// ---- The end of the scene

void WrestlerFightController_R50::DestroySS()
{
    if (const Ref<AnimationBattleScene>& scene = AnimationBattleScene::Instance()) scene->Destroy();
    for (const Ref<SceneObject>& child : GetObject().Children()) DestroySoon(child);
    for (const Ref<WrestlerModel>& model : AllWrestlers)
        if (model) DestroySoon(&model->GetObject());
    SSGroupDataManager::Instance().UnloadAllCharacterAssetBundles();
    if (const Ref<ZQXMemoryManager>& memory = ZQXMemoryManager::Instance())
        memory->StartRoutine(memory->UnloadUnusedAssetsCoroutine("after the battle"));
}
