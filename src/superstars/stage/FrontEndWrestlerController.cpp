#include "superstars/stage/FrontEndWrestlerController.h"

#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/Enums.h"
#include "core/OptionalFields.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/assets/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"
#include "superstars/stage/FrontEndWrestlerLoader.h"
#include "superstars/stage/RosterSpinWithMouse.h"
#include "superstars/stage/StageModel.h"
#include "superstars/stage/StageWindow.h"
#include "superstars/stage/WrestlerScreenFadeController.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/stack/GlobalBGScreenFadeController.h"

static constexpr size_t kFace = size_t(WrestlerCamMode::FaceSide);
static constexpr const char* kLockerRoom = "LockerRoom";

DESCRIBE(FrontEndWrestlerController)
{
    TEMPLATE("Prefabs/FrontEnd_WrestlerController");
    FIELDS(SpawnPoints, wrestlerCams, environmentSpawn, FuseEvo_BG, LightTemplate, classColors)
    OPTIONAL_FIELDS(enable_low_res_sprites)
}

Ref<FrontEndWrestlerController> FrontEndWrestlerController::Instance()
{
    const Ref<FrontEndWrestlerLoader> loader = FrontEndWrestlerLoader::Instance();
    return loader ? loader->FrontEndWrestlerController() : nullptr;
}

void FrontEndWrestlerController::OnFirstFrame()
{
    if (std::exchange(isStartFuncCalled, true)) return;
    SwitchWrestlerCam(WrestlerCamMode::None);
    if (LightTemplate) lightAnim = LightTemplate->GetComponent<Animator>();
    if (FuseEvo_BG) FuseEvo_BG->SetActive(false);
}

void FrontEndWrestlerController::ForceStart() { OnFirstFrame(); }

// ---- Slots

static std::string SkinOf(const WrestlerItem& wrestler)
{
    return wrestler.EquipedSkinVisual ? std::string(wrestler.EquipedSkinVisual->ID) : std::string();
}

namespace {
// However a change of models ends, the next one can begin, and the stage is seen again.
class Curtain {
public:
    explicit Curtain(Ref<FrontEndWrestlerController> stage) : m_stage(std::move(stage))
    {
        if (const Ref<WrestlerScreenFadeController> fade = WrestlerScreenFadeController::Instance())
            fade->ShowBlackFade(nullptr, false, 0.2f);
    }
    Curtain(const Curtain&) = delete;
    ~Curtain()
    {
        if (m_loads && m_stage) m_stage->IsModelLoadingDone = true;
        if (const Ref<WrestlerScreenFadeController> fade = WrestlerScreenFadeController::Instance())
            fade->HideBlackFade(nullptr, false, 0.3f);
    }
    static bool IsMoving()
    {
        const Ref<WrestlerScreenFadeController> fade = WrestlerScreenFadeController::Instance();
        return fade && fade->IsAnimationActive();
    }
    void BeginLoading()
    {
        m_loads = true;
        m_stage->IsModelLoadingDone = false;
    }

private:
    Ref<FrontEndWrestlerController> m_stage;
    bool m_loads = false;
};
}

Routine FrontEndWrestlerController::SpawnWrestlerModel(Ptr<WrestlerItem> wrestler, int n)
{
    const size_t slot = size_t(std::clamp(n, 0, kSlots - 1));
    if (!wrestler) {
        UnloadWrestlerModel(n);
        co_return;
    }
    if (mLoadedWrestlers[slot] == wrestler && SkinOf(*wrestler) == prevSkinVisual) co_return;

    if (const Ptr<WrestlerItem>& shown = mLoadedWrestlers[slot]; shown && mLoadedWrestlerModels[slot] && IsModelLoadingDone &&
                                                                 shown->Form->GroupID() == wrestler->Form->GroupID() &&
                                                                 SkinOf(*wrestler) == prevSkinVisual) {
        mLoadedWrestlers[slot] = wrestler; // evolved meanwhile, and looks the same
        SwitchWrestlerCam(WrestlerCamMode::FaceSide);
        co_return;
    }

    Curtain curtain(this);
    while (Curtain::IsMoving()) co_await NextFrame(); // another fade may have taken the place of ours
    const Ptr<WrestlerItem> before = mLoadedWrestlers[slot];
    if (before && (before->Form->GroupID() != wrestler->Form->GroupID() || SkinOf(*wrestler) != prevSkinVisual)) UnloadWrestlerModel(n);
    while (!IsModelLoadingDone) co_await NextFrame();

    if (!mLoadedWrestlerModels[slot]) {
        curtain.BeginLoading();
        LoadEraRosterEnvironment(*wrestler);
        Ref<SceneObject> model;
        co_await LoadStageModel(wrestler, &SpawnPoints[slot]->GetObject(), &model);
        if (!model) co_return;
        PlaceModel(slot, wrestler, model);
    }
    SwitchWrestlerCam(WrestlerCamMode::FaceSide);
    prevSkinVisual = SkinOf(*wrestler);
}

void FrontEndWrestlerController::PlaceModel(size_t slot, const Ptr<WrestlerItem>& wrestler, const Ref<SceneObject>& model)
{
    if (mLoadedWrestlerModels[slot]) DestroySoon(mLoadedWrestlerModels[slot]); // somebody has given the loading flag back too early
    const Ref<Animator> animator = model->GetComponent<Animator>();
    mLoadedWrestlerModels[slot] = model;
    mLoadedWrestlerAnim[slot] = animator;
    mLoadedWrestlers[slot] = wrestler;
    const float size = wrestler->Form->SizeScale();
    if (animator) animator->SetFloat("Wrestler_Scale", size);
    model->GetTransform().SetLocalScale({size, size, size});
    model->AddComponent<RosterSpinWithMouse>();
}

void FrontEndWrestlerController::UnloadWrestlerModel(int n)
{
    if (n < 0 || n >= kSlots) return;
    const size_t slot = size_t(n);
    if (mLoadedWrestlerModels[slot]) DestroySoon(mLoadedWrestlerModels[slot]);
    mLoadedWrestlers[slot] = nullptr;
    mLoadedWrestlerModels[slot] = nullptr;
    mLoadedWrestlerAnim[slot] = nullptr;
}

Ref<SceneObject> FrontEndWrestlerController::GetLoadedModel(int index) const
{
    return index >= 0 && index < kSlots ? mLoadedWrestlerModels[size_t(index)] : nullptr;
}

Ref<SceneObject> FrontEndWrestlerController::GetLoadedModel(PlayerType player) const
{
    return GetLoadedModel(player == PlayerType::User ? 0 : 1);
}

Ptr<WrestlerItem> FrontEndWrestlerController::GetLoadedWrestlerItem(int index) const
{
    return index >= 0 && index < kSlots ? mLoadedWrestlers[size_t(index)] : nullptr;
}

std::string FrontEndWrestlerController::currentClass() const
{
    return mLoadedWrestlers[0] ? std::string(ClassNameOf(mLoadedWrestlers[0]->GetMainGemType())) : std::string();
}

// ---- Cameras

void FrontEndWrestlerController::SwitchWrestlerCam(WrestlerCamMode mode)
{
    rosterCamEnabled = mode == WrestlerCamMode::FaceSide;
    for (size_t i = 0; i < wrestlerCams.size(); i++)
        if (wrestlerCams[i]) wrestlerCams[i]->SetComponentEnabled(i == size_t(mode));
    ShowStage();
}

// The background of all screens would cover what a camera shows.
void FrontEndWrestlerController::ShowStage()
{
    const bool isSeen = std::ranges::any_of(wrestlerCams, [](const Ref<Camera>& camera) { return camera && camera->IsComponentRunning(); });
    if (const Ref<GlobalBGScreenFadeController>& ground = GlobalBGScreenFadeController::Instance()) ground->SetShown(!isSeen);
    if (isSeen && !m_isSeen) m_isFramed = false;
    m_isSeen = isSeen;
}

Ref<Camera> FrontEndWrestlerController::FaceCamera() const { return wrestlerCams.size() > kFace ? wrestlerCams[kFace] : nullptr; }

void FrontEndWrestlerController::DisplayFrontEndWrestler(bool shown)
{
    if (const Ref<Camera> camera = FaceCamera()) camera->GetObject().SetActive(shown);
    ShowStage();
}

void FrontEndWrestlerController::SetBodies(bool touchable)
{
    for (const Ref<SceneObject>& model : mLoadedWrestlerModels)
        if (const Ref<BoxCollider> body = model ? model->GetComponent<BoxCollider>() : nullptr) body->SetComponentEnabled(touchable);
}

void FrontEndWrestlerController::HideWrestlerInSSHub()
{
    if (const Ref<Camera> camera = FaceCamera()) camera->SetComponentEnabled(false);
    SetBodies(false);
    ShowStage();
}

void FrontEndWrestlerController::ShowWrestlerInSSHub()
{
    if (const Ref<Camera> camera = FaceCamera(); camera && !ZQXLODManager::IsLowEndDevice()) camera->SetComponentEnabled(true);
    SetBodies(true);
    ShowStage();
}

void FrontEndWrestlerController::CameraShake(const Ref<Camera>& camera, float amount, float seconds)
{
    if (camera) Tween::Shake(&camera->GetObject(), {amount, amount, amount}, seconds);
}

// The superstar stands in the window of the screen in front, whatever the size of either. He comes nearer or steps back slowly.
void FrontEndWrestlerController::OnFrame()
{
    if (!m_isSeen) return;
    static constexpr float kTall = 2.12f, kWide = 1.5f; // metres that the window shows at least
    const Rect window = StageWindow::Current();
    const Vector2 screen = Screen::Size();
    if (window.width < 1 || window.height < 1) return;
    const float pixels = std::min(window.height / kTall, window.width / kWide); // of a metre
    const Vector3 wanted{(screen.x / 2 - window.Center().x) / pixels, (screen.y / 2 - window.y) / pixels - 0.06f, screen.y / pixels};
    const float way = m_isFramed ? 1 - std::exp(-7 * Clock::GameDelta()) : 1;
    m_isFramed = true;
    m_frame = m_frame + (wanted - m_frame) * way;
    if ((wanted - m_frame).Length() < 0.002f) m_frame = wanted;
    for (const Ref<Camera>& camera : wrestlerCams) {
        if (!camera || !camera->IsComponentRunning()) continue;
        const float distance = m_frame.z / 2 / std::tan(ToRadians(camera->GetFieldOfView() / 2));
        const Vector3 place{m_frame.x, m_frame.y, -distance};
        if (camera->GetTransform().GetLocalPosition() != place) camera->GetTransform().SetLocalPosition(place);
    }
}

// ---- Backgrounds

static bool IsInManagedEra(const WrestlerItem& wrestler)
{
    const std::string& era = MiscParams::Instance().EraIsSSManageEnable;
    if (era.empty()) return false;
    const auto matches = [&](const Ptr<EraAndStableData>& group) { return group && group->ID == era; };
    return std::ranges::any_of(wrestler.Form->Stables(), matches) ||
           std::ranges::any_of(WrestlerLinksDataManager::Instance().GetSSLinkList(wrestler.Form->GroupID()), matches);
}

static bool HasEventBackground()
{
    return MiscParams::Instance().IsSSManageEnable && NewbieModularFTUEController::IsModularFTUECompleted();
}

void FrontEndWrestlerController::LoadEraRosterEnvironment(const WrestlerItem& wrestler)
{
    const bool isInEra = IsInManagedEra(wrestler);
    std::string name(wrestler.Form->SSGroup()->RosterBG());
    const bool hasOwn = !name.empty();
    if (isInEra && HasEventBackground()) name = "Roster_BG_" + MiscParams::Instance().BattleEnvName;
    if (hasOwn && LoadRosterEnvironment(name, isInEra)) LockerRoomObj->GetTransform().SetRotation({});
    else LoadLockerRoom();
}

static Ref<SceneObject> LoadEventBackground()
{
    const std::string& name = MiscParams::Instance().BattleEnvName;
    const Ref<SpindleAssetBundleDownloader>& downloader = SpindleAssetBundleDownloader::Instance();
    const Ptr<TemplateAsset> loaded =
        As<TemplateAsset>(ZQXResourceManager::LoadResource(downloader ? downloader->GetEventRosterBundle() : nullptr,
            "Roster_BG/" + name + "/Roster_BG_" + name, AssetBundleType::OnDemandBundle, true));
    return loaded ? loaded->GetRoot() : nullptr;
}

bool FrontEndWrestlerController::LoadRosterEnvironment(const std::string& name, bool inEraOrStable)
{
    if (current_roster_bg == name) return true;
    const Ref<SceneObject> source =
        inEraOrStable && HasEventBackground() ? LoadEventBackground() : ZQXResourceManager::LoadTemplate("Environment/Roster_BG/" + name);
    if (!source) return false;
    DestroySoon(LockerRoomObj);
    LockerRoomObj = Instantiate(source, environmentSpawn);
    current_roster_bg = name;
    return true;
}

void FrontEndWrestlerController::LoadLockerRoom() { LoadRosterEnvironment(kLockerRoom, false); }
