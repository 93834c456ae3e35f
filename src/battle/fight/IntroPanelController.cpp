#include "battle/fight/IntroPanelController.h"

#include "app/assets/ZQXLODManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerIntroController.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEManager_R46.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static constexpr double kForcedStartSeconds = 2; // in a survival match
static constexpr double kLongestStep = 12;       // s; an entrance that never ends must not hold up the match

DESCRIBE(IntroNamePlate)
{
    FIELDS(P1_Name, P1_Title, P2_Name, P2_Title, Special_Name, P1_GlowA, P1_GlowB, P2_GlowA, P2_GlowB, Unlinked, Linked)
}
DESCRIBE(IntroNamePlateFB) { FIELDS(group1v1, listPlayerName, listTxtName, listTxtTitle) }
DESCRIBE(IntroTweenSet) { FIELDS(ShowTweens) }
DESCRIBE(IntroTweenUnit) { FIELDS(TweenSets, VSTweens, HideTween, HideTween2, Team_1, Team_2) }
DESCRIBE(IntroWrestlerColor) { FIELDS(color_type, color_value) }
DESCRIBE(IntroPanelController)
{
    TEMPLATE("Battle/IntroPanel");
    FIELDS(SingleMatchUnit, TagMatchUnit, TripleThreatUnit, FatalFourwayUnit, SixMenTagMatchUnit, SurvivalMatchUnit, FBMatchUnits)
    FIELDS(image_Survival, icon_ScoringMatch, icon_Survival, TextSkip, autoplayTemplate, autoplayNode, lowrezHideBackgroundTween,
        EnableJointTagIntro, ForceIntervalFigherTweens, ForceInterval, CrowdStartSound, wrestler_color_list)
    OPTIONAL_FIELDS(RenderTargets)
}
DESCRIBE(IntroPanelLoader) { SCENE("BattleScene_R50"); }

Ref<IntroPanelController> IntroPanelController::Current()
{
    const Ref<IntroPanelLoader>& loader = IntroPanelLoader::Instance();
    return loader ? loader->GetComponentBelow<IntroPanelController>(Inactive::Include) : nullptr;
}

// ---- The course

void IntroPanelController::PlayWrestlerEntranceSequence(Completion<> done, Completion<> loaded)
{
    mSequenceDoneCallback = std::move(done);
    mLoadDoneCallback = std::move(loaded);
    if (ZQXLODManager::IsLowEndDevice()) {
        mLoadDoneCallback();
        mIntroCompleted = true;
        PlayTween(lowrezHideBackgroundTween, Bind(this, &IntroPanelController::CallbackAfterEntrance));
        return FinishIntro();
    }
    m_sequence = StartRoutine(IntroSequence(EnableJointTagIntro && LKGame_R50::GetSpecialMatchType() == SpecialMatchType::TagTeam));
}

Routine IntroPanelController::IntroSequence(bool isTag)
{
    mIntroCompleted = false;
    Switch(TextSkip, !BattleConnectionManager_R50::IsBossBattleMode());
    const Ref<WrestlerIntroController> scene = BattleWrestlerIntroLoader::Find();
    if (scene && isTag) scene->InitTag();
    else if (scene) scene->Init();
    PlaySound(CrowdStartSound);
    SetupAutoPlay();
    for (int i = 0; i < (isTag ? 10 : 5); i++) co_await NextFrame();
    if (!isTag) SetupSurvivalBadge();
    SetupNamePlates();
    mLoadDoneCallback();

    const int steps = mCurrentSeq->TweenSets.Count();
    for (int step = 0; step < steps; step++) {
        mActiveTweenCount = mActiveAnimCount = 0;
        const int together = mCurrentSeq->TweenSets[size_t(step)].ShowTweens.Count();
        if (!isTag) NameNextFoe(step * together);
        for (int k = 0; k < together; k++) {
            if (const Ref<UITweenController>& tween = mCurrentSeq->TweenSets[size_t(step)].ShowTweens[size_t(k)]) {
                mActiveTweenCount++;
                PlayTween(tween, Bind(this, &IntroPanelController::SetCurrentTweenDone));
            }
            Show(k + step * together, isTag);
            if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->RaiseCurtain();
            co_await Seconds(ForceIntervalFigherTweens);
        }
        // Several models may share one entrance, so a count can go below 0.
        const double end = Clock::Game() + kLongestStep;
        co_await Until([this, end] { return (mActiveTweenCount <= 0 && mActiveAnimCount <= 0) || Clock::Game() > end; });
        if (step + 1 == steps) break;
        mVSTweenDone = false;
        const List<Ref<UITweenController>>& versus = mCurrentSeq->VSTweens;
        PlayTween(step < versus.Count() ? versus[size_t(step)] : nullptr, Bind(this, &IntroPanelController::SetVSTweenDone));
        co_await Until([this] { return mVSTweenDone; });
    }
    co_await Seconds(ForceInterval);
    FinishIntro();
}

// Only those who really enter are waited for. Of a large team it is the first.
void IntroPanelController::Show(int index, bool isTag)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (game && !isTag && index == 1) index = game->UserPlayers.Count();
    const Ref<WrestlerIntroController> scene = WrestlerIntroController::Current();
    const Ptr<PlayerState> player = game && index < game->AllPlayers.Count() ? game->AllPlayers[size_t(index)] : nullptr;
    if (!player || !player->Wrestler || !scene) return;
    if (!isTag) mActiveAnimCount += scene->PlayWrestlerAnims(player->Wrestler->Form->IntroP1Trigger(), player, index);
    else if (index < 2) mActiveAnimCount += scene->PlayWrestlerTagAnims(index == 0 ? game->UserPlayers : game->OpponentPlayers, index);
}

void IntroPanelController::OnFrame()
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    if (mIntroCompleted || !mCurrentSeq || !session) return;
    const bool isTapped = !BattleConnectionManager_R50::IsBossBattleMode() &&
                          Input::Touches().Any([](const Touch& touch) { return touch.phase == TouchPhase::Began; });
    if (!isTapped && !session->skipIntroAnim) return;
    m_sequence.Stop();
    FinishIntro();
}

// The ring comes back while the plates leave.
void IntroPanelController::FinishIntro()
{
    const bool isLow = ZQXLODManager::IsLowEndDevice();
    mIntroCompleted = true;
    Switch(TextSkip, false);
    if (autoplayNode) DestroySoon(&autoplayNode->GetObject());
    if (const Ref<WrestlerIntroController> scene = WrestlerIntroController::Current())
        scene->EnableIntroCameras(false, /*isRecruit*/ false);
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance(); camera && camera->FightCam)
        camera->FightCam->SetComponentEnabled(true);
    if (const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance()) {
        hud->EnableBattleHudCanvas(true);
        hud->EnableTextToFitScale(true);
    }
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (game && game->isSurvivalMatch) StartRoutine(ForceStart());
    if (isLow || !mCurrentSeq) return;
    PlayTween(mCurrentSeq->HideTween2);
    PlayTween(mCurrentSeq->HideTween, Bind(this, &IntroPanelController::CallbackAfterEntrance));
}

Routine IntroPanelController::ForceStart()
{
    co_await Seconds(kForcedStartSeconds);
    CallbackAfterEntrance();
}

void IntroPanelController::CallbackAfterEntrance()
{
    if (std::exchange(m_isOver, true)) return;
    const Ref<WrestlerIntroController> scene = WrestlerIntroController::Current();
    if (scene) {
        scene->ResetWrestlerUnits();
        scene->EnableIntroCameras(false, /*isRecruit*/ false);
        scene->RemoveRenderTargetFromIntroCameras();
    }
    const Ref<IntroPanelController> self = this;
    mSequenceDoneCallback();
    if (!self) return;
    for (const Ref<RawImage>& image : RenderTargets)
        if (const Ref<SceneObject> parent = image ? image->GetObject().GetParent() : nullptr) DestroySoon(parent);
    if (const Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetComponentEnabled(false);
    if (scene) DestroySoon(&scene->GetObject());
    DestroySoon(&GetObject());
}

// ---- What the panel shows

IntroTweenUnit& IntroPanelController::GetTweenUnit(SpecialMatchType match)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (game && game->isSurvivalMatch) return SurvivalMatchUnit;
    switch (match) {
    case SpecialMatchType::Single: return SingleMatchUnit;
    case SpecialMatchType::TagTeam: return TagMatchUnit;
    case SpecialMatchType::TripleThreat: return TripleThreatUnit;
    case SpecialMatchType::FatalFourWay: return FatalFourwayUnit;
    case SpecialMatchType::SixMenTagMatch: return SixMenTagMatchUnit;
    default: return m_emptyUnit;
    }
}

void IntroPanelController::SetupSpecialNamePlates(const std::string& name, int team)
{
    if (LKGame_R50::GetSpecialMatchType() != SpecialMatchType::TagTeam || name.empty() || team < 0 || team > 1) return;
    IntroTweenUnit& unit = GetTweenUnit(SpecialMatchType::TagTeam);
    IntroNamePlate& plate = team == 0 ? unit.Team_1 : unit.Team_2;
    Write(plate.Special_Name, ZQXLocalization::Get(name));
    plate.isLinked = true;
}

Color IntroPanelController::SetupNamePlateColor(const std::string& colorType) const
{
    for (const IntroWrestlerColor& one : wrestler_color_list)
        if (one.color_type == colorType) return one.color_value;
    return {0, 1, 1, 1};
}

static Color ColorOf(const WrestlerData& row, Color (AbilityData::*color)() const = &AbilityData::GetGemColorForText)
{
    const Ptr<AbilityData> first = row.InnateCards().empty() ? nullptr : row.InnateCards()[0];
    return first ? ((*first).*color)() : Color();
}
static Color TextColorOf(const WrestlerData& row) { return ColorOf(row, &AbilityData::GetNameColor); } // to be read on a dark ground

static void Fill(
    const Ref<ZQXText>& name, const Ref<ZQXText>& title, std::initializer_list<Ref<Image>> glows, const Ptr<PlayerState>& player)
{
    if (!player || !player->Wrestler) return;
    const WrestlerData& row = *player->Wrestler->Form;
    Write(name, row.Name());
    Write(title, row.Title());
    if (title) title->SetColor(TextColorOf(row));
    for (const Ref<Image>& glow : glows)
        if (glow) glow->SetColor(ColorOf(row));
}

static Ptr<PlayerState> MemberOf(const List<Ptr<PlayerState>>& team, size_t place) { return place < team.size() ? team[place] : nullptr; }

void IntroPanelController::SetupNamePlates()
{
    const SpecialMatchType match = LKGame_R50::GetSpecialMatchType();
    mCurrentSeq = &GetTweenUnit(match);
    if (mCurrentSeq == &m_emptyUnit) mCurrentSeq = &SingleMatchUnit; // a match of a kind of its own begins as two do
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game) return;
    const bool isBossBattle = BattleConnectionManager_R50::IsBossBattleMode() && !ZQXLODManager::IsLowEndDevice();
    if (isBossBattle) SetupBossPlates();
    for (int side : {0, 1}) {
        IntroNamePlate& plate = side == 0 ? mCurrentSeq->Team_1 : mCurrentSeq->Team_2;
        const List<Ptr<PlayerState>>& team = side == 0 ? game->UserPlayers : game->OpponentPlayers;
        if (match == SpecialMatchType::TagTeam) {
            Fill(plate.P1_Name, plate.P1_Title, {plate.P1_GlowA, plate.P1_GlowB}, MemberOf(team, 0));
            Fill(plate.P2_Name, plate.P2_Title, {plate.P2_GlowA, plate.P2_GlowB}, MemberOf(team, 1));
            if (plate.isLinked) {
                Switch(plate.Linked, true);
                Switch(plate.Unlinked, false);
            }
        } else if (side == 1 || !isBossBattle)
            Fill(plate.P1_Name, plate.P1_Title, {plate.P1_GlowA, plate.P1_GlowB, plate.P2_GlowA, plate.P2_GlowB}, MemberOf(team, 0));
    }
}

// From the third on they enter under the plate of the second.
void IntroPanelController::NameNextFoe(int index)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game || index < 2 || game->UserPlayers.Count() > 1) return;
    const IntroNamePlate& plate = mCurrentSeq->Team_2;
    Fill(plate.P1_Name, plate.P1_Title, {plate.P1_GlowA, plate.P1_GlowB}, MemberOf(game->AllPlayers, size_t(index)));
}

void IntroPanelController::SetupBossPlates()
{
    Switch(FBMatchUnits.group1v1, false);
    Write(mCurrentSeq->Team_1.P1_Name, "");
    Write(mCurrentSeq->Team_1.P1_Title, "");
    const Ref<WrestlerIntroController> scene = WrestlerIntroController::Current();
    if (!scene) return;
    static constexpr int kFontSizes[] = {36, 24, 18, 14}; // by the number of superstars
    const int count = scene->listFBSS.Count();
    const int fontSize = kFontSizes[std::clamp(count, 1, 4) - 1];
    for (int i = 0; i < count; i++) {
        const Ptr<WrestlerItem>& wrestler = scene->listFBSS[size_t(i)];
        if (!wrestler) continue;
        if (i < FBMatchUnits.listPlayerName.Count()) Switch(FBMatchUnits.listPlayerName[size_t(i)], true);
        auto write = [&](const List<Ref<ZQXText>>& labels, const std::string& text) {
            const Ref<ZQXText> label = i < labels.Count() ? labels[size_t(i)] : nullptr;
            Write(label, text);
            if (label) label->SetFontSize(fontSize);
            return label;
        };
        write(FBMatchUnits.listTxtName, wrestler->Form->Name());
        if (const Ref<ZQXText> title = write(FBMatchUnits.listTxtTitle, wrestler->Form->Title()))
            title->SetColor(TextColorOf(*wrestler->Form));
    }
}

void IntroPanelController::SetupSurvivalBadge()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game || !game->isSurvivalMatch || !image_Survival) return;
    const Ptr<Chapter_R46>& chapter = PlayerInfoScript::Books().currentChapter;
    Switch(image_Survival, true);
    image_Survival->SetSprite(chapter && chapter->isScoringMatch() ? icon_ScoringMatch : icon_Survival);
}

void IntroPanelController::SetupAutoPlay()
{
    if (!NewbieModularFTUEController::IsModularFTUECompleted() || !autoplayTemplate || !autoplayNode) return;
    const Ptr<PlayerAutoPlayInfo> info = BattleModeUtil_R58::GetPlayerAutoPlayInfo(BattleModeSpecific::None);
    if (!info || !info->isUnlocked || !info->isEnabled) return;
    const Ref<SceneObject> button = Instantiate(autoplayTemplate, &autoplayNode->GetObject());
    if (const Ref<AutoPlayAndSpeedUpUI_R58> control = button->GetComponent<AutoPlayAndSpeedUpUI_R58>())
        control->SetUpForAutoplay(info, AutoPlayAndSpeedUpUI_R58::DisplayType::Intro);
}
