#include "battle/fight/MovesPreviewController.h"

#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/fight/FightPackages.h"
#include "battle/fight/MoveActors.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightPreview.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/PlayerState.h"
#include "core/EngineExtensions.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/assets/Resources.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveInfoTileScript.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/RequiredWrestlerData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/PopupFrameController.h"
#include "ui/TemplateParts.h"

static constexpr double kPause = 5;        // s between two plays of a move
static constexpr double kLongestPlay = 10; // s after which one counts as over
static constexpr double kHeld = 2;         // s until who is held gives up
static constexpr float kFidgets = 5;       // s
static constexpr int SS_MOVES_PREVIEW_LAYER = 28;
// Whom a superstar may fight here.
static constexpr const char* arrMaleWrestlers[] = {"SS_1011B", "SS_1021B", "SS_1051B", "SS_1091B"};
static constexpr const char* arrFemaleWrestlers[] = {
    "SS_1031B", "SS_1061B", "SS_1081B", "SS_1141B", "SS_1161B", "SS_1181B", "SS_1221B", "SS_1241B"};

DESCRIBE(MovesPreviewController)
{
    TEMPLATE("Prefabs/moves_preview_popup");
    FIELDS(MoveScroller, IncreasedColor, previewFrame, bgFadeIn, spinLoading)
}

// ---- Opening and closing

Routine MovesPreviewController::PushRoutine(Ptr<ScreenInfo> info)
{
    currentWrestler = info ? info->TryGet<Ptr<WrestlerItem>>(WRESTLER_ITEM) : nullptr;
    popupFrame->onClickClose = Bind(this, &MovesPreviewController::CloseScreen);
    Switch(spinLoading, true);
    Switch(bgFadeIn, true);
    bgFadeIn->SetColor(bgFadeIn->GetColor().WithAlpha(1));
    if (currentWrestler) {
        popupFrame->titleBarText->SetText(ZQXLocalization::Fill("!!GACHA_UI_PREVIEW_MOVES_TITLE", currentWrestler->Form->Name()));
        const Ptr<WrestlerItem> fighters[] = {currentWrestler, DrawOpponent()};
        for (int side : {0, 1}) {
            AllPlayers[size_t(side)] = PlayerState::Create(PlayerType(side), side, /*firstInTeam=*/true);
            PlayerState::InitForPreview(*AllPlayers[size_t(side)], PlayerType(side), fighters[side]);
        }
        ListMoves();
        m_loading = StartRoutine(Load());
    }
    co_await PopupContentScreen::PushRoutine(info);
}

Routine MovesPreviewController::PopRoutine()
{
    m_loading.Stop();
    CR_Looping.Stop();
    if (m_stage) DestroySoon(&m_stage->GetObject());
    co_await PopupContentScreen::PopRoutine();
}

void MovesPreviewController::OnFocus() { mButtonActive = true; }

void MovesPreviewController::CloseScreen()
{
    if (std::exchange(mButtonActive, false)) PopupContentScreen::CloseScreen();
}

// Never one of the same group; whoever is left when all of them are.
Ptr<WrestlerItem> MovesPreviewController::DrawOpponent() const
{
    const Ptr<SSGroupData>& group = currentWrestler->Form->SSGroup();
    const bool isFemale = group && group->Gender() == GenderType::Female;
    const std::span<const char* const> ids = isFemale ? std::span<const char* const>(arrFemaleWrestlers) : arrMaleWrestlers;
    List<Ptr<WrestlerItem>> others, all;
    for (const char* id : ids) {
        const auto one = New<WrestlerItem>(std::string_view(id), 0);
        if (!one->Form) continue;
        all.Add(one);
        if (!one->Form->GroupID().empty() && one->Form->GroupID() != currentWrestler->Form->GroupID()) others.Add(one);
    }
    const List<Ptr<WrestlerItem>>& from = others.empty() ? all : others;
    return from.empty() ? currentWrestler : from[size_t(Random::Below(from.Count()))];
}

// ---- The list of moves

static void PopulateTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    const Ref<MoveInfoTileScript> tile = object->GetComponent<MoveInfoTileScript>();
    if (!tile) return;
    tile->Populate(As<MoveTileCell>(row), /*showUpgradeReady=*/false);
    tile->RefreshTorvoQuestBadgesUI();
}

void MovesPreviewController::ListMoves()
{
    mMoveList.clear();
    curAbility = nullptr;
    for (const WrestlerItem::AbilityResult& found : currentWrestler->GetAllAbilities(MiscParams::Instance().AbilityRevealRarityMax)) {
        if (!found.unlocked || !PlayerInfoScript::Resources().IsCardEquiped(found.ability, currentWrestler)) continue;
        const auto cell = New<MoveTileCell>();
        cell->wrestler = currentWrestler;
        cell->ability = found.ability;
        cell->ability_unlock_level = found.unlock_rarity;
        cell->isPreview = true;
        cell->isSelected = mMoveList.empty();
        cell->highlightColor = "#" + EngineExtensions::ToHexString(IncreasedColor);
        cell->onClick = Bind(this, &MovesPreviewController::OnMoveTileClicked);
        cell->DataPopulateCallback = &PopulateTile;
        if (!curAbility) curAbility = found.ability;
        mMoveList.Add(cell);
    }
    MoveScroller->SetData(mMoveList);
    MoveScroller->Reset(/*keepPosition=*/false);
}

void MovesPreviewController::OnMoveTileClicked(const Ptr<MoveTileCell>& cell)
{
    if (!cell->ability) return;
    curAbility = cell->ability;
    for (const Ptr<MoveTileCell>& one : mMoveList) one->isSelected = one == cell;
    MoveScroller->SetData(mMoveList);
    MoveScroller->Reset(/*keepPosition=*/true);
    if (usingAbility || !CR_Looping) return; // it plays at its next turn
    CR_Looping.Stop();
    CR_Looping = StartRoutine(PlayAgain(0));
}

// ---- The ring

static void SetLayerBelow(SceneObject& top, int layer)
{
    if (top.GetLayer() == 0) top.SetLayer(layer); // what has a camera of its own keeps its layer
    for (const Ref<SceneObject>& child : top.Children()) SetLayerBelow(*child, layer);
}

Routine MovesPreviewController::Load()
{
    const InputLock::Hold lock;
    co_await NextFrame();
    for (const Ptr<PlayerState>& player : AllPlayers) {
        const Ptr<WrestlerItem>& wrestler = player->Wrestler;
        if (RequiredWrestlerDataManager::Instance().IsRequiredWrestler(wrestler->Form)) continue;
        wrestler->Form->UnloadCharacterAssetBundle();
        if (wrestler->EquipedSkinVisual) wrestler->EquipedSkinVisual->UnloadCharacterAssetBundle();
    }
    if (const Ref<ZQXMemoryManager>& memory = ZQXMemoryManager::Instance()) co_await memory->UnloadUnusedAssetsCoroutine("moves preview");

    m_stage = Instantiate(Template::Load("Battle/Preview"))->GetComponent<WrestlerFightPreview>();
    m_stage->screen = this;
    // As sharp as the frame is large.
    const Rect frame = previewFrame->GetRectTransform().GetRect();
    const Ref<Canvas> canvas = rootCanvas();
    const float pixels = canvas ? canvas->GetScaleFactor() : 1;
    const Ptr<Texture> picture = Texture::MakeTarget(std::max(int(frame.width * pixels), 2), std::max(int(frame.height * pixels), 2));
    m_stage->previewCamera->SetTarget(picture);
    previewFrame->SetTexture(picture);
    m_stage->EnvironmentObj = FindChild(*Instantiate(Template::Load("Battle/Arena"), &m_stage->GetObject()), "Ring_RopeSeparate");

    RuntimeAbilityList.clear();
    for (const Ptr<AbilityItem>& move : currentWrestler->AbilitySet)
        if (move && move->Form &&
            !RuntimeAbilityList.Any([&](const Ptr<AbilityData>& row) { return row->AnimTrigger() == move->Form->AnimTrigger(); }))
            RuntimeAbilityList.Add(move->Form);
    wrestler_animator = Resources::Load<AnimatorController>("Fight/Fighters")->Copy();
    for (int side : {0, 1}) {
        const Ptr<WrestlerItem> wrestler = AllPlayers[size_t(side)]->Wrestler;
        co_await WrestlerModel::LoadBundles(wrestler);
        const Ref<WrestlerModel> model =
            WrestlerModel::Load(*wrestler, &m_stage->WrestlerSpawnPoints[size_t(side)]->GetObject(), wrestler_animator);
        if (!model) continue;
        Wrestlers[size_t(side)] = model;
        for (const Ref<Cloth>& cloth : model->GetComponentsBelow<Cloth>(Inactive::Include)) cloth->SetComponentEnabled(false);
        if (const Ref<SceneObject> prop = FindBelow(model->GetObject(), "Ability_Prop")) prop->SetActive(false);
        if (const Ref<FighterFigure> figure = model->GetComponent<FighterFigure>()) figure->SetLook(FighterLook::Of(*wrestler));
    }
    SetLayerBelow(m_stage->GetObject(), SS_MOVES_PREVIEW_LAYER);
    if (Wrestlers[0] && Wrestlers[1])
        if (const Ref<FighterFigure> first = Wrestlers[0]->GetComponent<FighterFigure>())
            first->SetOpponent(Wrestlers[1]->GetComponent<FighterFigure>());
    m_loading = StartRoutine(Show());
}

// The clips of the moves, one a frame; then the ring appears, and the first move begins.
Routine MovesPreviewController::Show()
{
    const Ref<WrestlerFightCamera> camera = m_stage->GetComponentBelow<WrestlerFightCamera>();
    const Ref<Animator> ring = m_stage->GetEnvironmentAnim();
    const FightControllers controllers{
        {wrestler_animator}, camera->StyleCam.CamAlignNodeAnim->GetController(), ring ? ring->GetController() : nullptr};
    int slot = 0;
    const List<Ptr<AbilityData>> rows = RuntimeAbilityList;
    for (const Ptr<AbilityData>& row : rows) {
        ++slot;
        if (!row->AnimTrigger().empty()) co_await LoadRuntimeAbilityAnimSingleCo(m_stage->GetObject(), controllers, slot, row);
    }
    AbilityDataManager::Instance().UnloadAllAbilities();
    auto sizeOf = [this](int side) { return std::clamp(AllPlayers[size_t(side)]->Wrestler->Form->Group(), 0, 2); };
    std::array<bool, 3> sizes[2]{};
    for (int side : {0, 1}) {
        sizes[side][size_t(sizeOf(side))] = true;
        const Ref<Animator> animator = Wrestlers[size_t(side)] ? Wrestlers[size_t(side)]->animator : nullptr;
        if (!animator) continue;
        SetIndex(*animator, "Player_Index", "Player_ID", side);
        SetIndex(*animator, "Idle_Type", "Idle_Type_Position", side);
        SetIndex(*animator, "Turn_Index", "Turn_ID", side);
        SetSizeLayer(*animator, sizeOf(side), sizeOf(1 - side));
    }
    LoadIdlePackages(m_stage->GetObject(), wrestler_animator, sizes[0], sizes[1]);

    Switch(spinLoading, false);
    camera->SetPlayer2Layer(false);
    camera->UpdateP1Target(false);
    CR_Looping = StartRoutine(PlayAgain(0.5));
    co_await Tween::Alpha(bgFadeIn, 0, 2);
    Switch(bgFadeIn, false);
}

// ---- Moves

Routine MovesPreviewController::PlayAgain(double seconds)
{
    for (;; seconds = kPause) {
        co_await Seconds(seconds);
        mIsAnimSequenceFinished = false;
        const HoldFlag playing(usingAbility);
        const std::string move = curAbility && curAbility->Form ? std::string(curAbility->Form->AnimTrigger()) : std::string();
        PlayWrestlerAnims(move);
        const double end = Clock::Game() + kLongestPlay;
        co_await Until([this, end] { return mIsAnimSequenceFinished || Clock::Game() > end; });
        if (!mIsAnimSequenceFinished) RefreshState();
        const MoveKind* const kind = MoveKind::Find(move);
        if (!kind || kind->submissionStart < 0) continue;
        co_await Seconds(kHeld);
        ForceTriggerAllWrestlers("Submission_Tap");
        if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance()) camera->ForceCameraTrigger("Submission_Tap");
    }
}

void MovesPreviewController::PlayWrestlerAnims(const std::string& move)
{
    auto animatorOf = [this](size_t side) { return Wrestlers[side] ? Wrestlers[side]->animator : nullptr; };
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    const MoveActors actors{
        animatorOf(0), animatorOf(1), nullptr, camera ? camera->StyleCam.CamAlignNodeAnim : nullptr, m_stage->GetEnvironmentAnim()};
    if (move.empty() || !actors.attacker || !actors.defender) return OnAnimSequenceCompleted();
    for (const auto& [animator, role] : {std::pair{actors.attacker, 0}, {actors.defender, 2}}) animator->SetInt("Tag_Switch_Role_ID", role);
    const MoveKind* const kind = MoveKind::Find(move);
    const int index =
        RuntimeAbilityList.FindIndex([&](const Ptr<AbilityData>& row) { return EqualIgnoringCase(row->AnimTrigger(), move); });
    if (kind || (index >= 0 && !actors.Know(move))) actors.Play(kind ? *kind : MoveKind::kAny, std::max(index, 0)); // or a finisher
    else actors.Play(move, /*variation=*/0, /*isZombie=*/false);
}

void MovesPreviewController::ForceTriggerAllWrestlers(const std::string& trigger)
{
    for (const Ref<WrestlerModel>& model : Wrestlers)
        if (model && model->animator) model->animator->SetTrigger(trigger);
}

void MovesPreviewController::RefreshState()
{
    OnAnimSequenceCompleted();
    ForceTriggerAllWrestlers("Ground_Reset");
}

// The camera looks around while nobody acts.
void MovesPreviewController::OnFrame()
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    const Ref<Animator> rig = camera && CR_Looping ? camera->StyleCam.CamAlignNodeAnim : nullptr;
    if (!rig || rig->GetInt("Idle_Type_Cam_Position") == 1) return;
    cur_idle_fidget_timer += Clock::GameDelta();
    if (cur_idle_fidget_timer <= kFidgets) return;
    cur_idle_fidget_timer = 0;
    fidget_state = !fidget_state;
    camera->SetIdleFidget(fidget_state ? 1 + Random::Below(2) : 0);
}
