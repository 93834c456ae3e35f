#include "tutorial/lessons/LessonScreen.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/guide/GuideTexts.h"
#include "tutorial/guide/TutorialHand.h"
#include "tutorial/lessons/LessonCourse.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialObject.h"
#include "tutorial/TutorialState.h"
#include "ui/TemplateParts.h"

DESCRIBE(LessonScreen)
{
    TEMPLATE("Prefabs/TutorialController");
    FIELDS(boardHand, covers)
}

LessonScreen& ScreenOf(TutorialController& lessons)
{
    Ref<LessonScreen>& screen = lessons.course->screen;
    if (!screen) {
        const Ref<SceneObject> made = Instantiate(Template::Load("Prefabs/TutorialController"), lessons.GetObject());
        screen = made->GetComponent<LessonScreen>();
        screen->onTap = Bind(&lessons, &TutorialController::OnClickFullScreenCollider);
    }
    return *screen;
}

// ---- Who speaks

static GuideScreen::Speaker SpeakerOf(const TutorialState& state)
{
    using enum GuideScreen::Speaker;
    if (state.TextOnly_Panel_R33 || state.ActorPrefab.empty()) return Nobody;
    if (state.BigPanel) return state.PanelReverse ? BigRight : BigLeft;
    return state.PanelReverse ? Right : Left;
}

// One of the two in the ring may have something to say.
static std::string GroupOf(const TutorialState& state)
{
    const std::string actor = ToLower(state.ActorPrefab);
    const bool isPlayer = actor == "<playerwrestler>", isOpponent = actor == "<opponentwrestler>";
    const Ptr<PlayerState> combatant =
        isPlayer || isOpponent ? LKGame_R50::InRing(isPlayer ? PlayerType::User : PlayerType::Opponent) : nullptr;
    return combatant && combatant->Wrestler && combatant->Wrestler->Form ? std::string(combatant->Wrestler->Form->GroupID())
                                                                         : state.ActorGroupID;
}

// ---- A step

void LessonScreen::Show(const TutorialState& state, const LessonStep& step)
{
    const bool takesEveryTap = state.UseFullScreenCollider();
    GuidedTarget target = step.handTarget;
    if (!target && !state.ObjectList.empty() && state.ObjectList[0]) target = Ref<SceneObject>(&state.ObjectList[0]->GetObject());

    TakeEveryTap(takesEveryTap);
    DarkenAll(takesEveryTap && !target && !m_shade);
    pointerOffset = step.handOffset;
    if (state.HideArrow()) StopPointing();
    else if (!takesEveryTap) PointAt(target, step.hand, /*showsText=*/true);
    else PointWithArrow(target, step.hand == HandFrom::Above ? 180.0f : 0.0f);
    m_spokenOf = target;
    Speak(state);
}

void LessonScreen::Speak(const TutorialState& state)
{
    const std::string text = state.Text();
    if (text.empty()) return;
    Say(m_isCentered ? Speaker::Nobody : SpeakerOf(state), SceneFlowManager::InBattleScene() ? kTop : kMiddle,
        {.header = state.TextHeader(),
            .text = GuideSentence(text),
            .group = GroupOf(state),
            .gesture = state.AnimTrigger,
            .angle = state.ActorAngle,
            .waitsForTap = state.UseFullScreenCollider()});
    if (!state.PositionSet) return;
    m_spokenOf = {};
    MoveSpeech(state.PopupPos);
}

void LessonScreen::CenterSpeech(bool centers)
{
    m_isCentered = centers;
    if (const Ptr<TutorialState> state = TutorialController::Instance()->DisplayedState()) Speak(*state);
}

void LessonScreen::SpeakOf(const GuidedTarget& target)
{
    DarkenAll(!target);
    Darken(target);
    m_spokenOf = target;
}

void LessonScreen::HideStep()
{
    Hush();
    StopPointing();
    DarkenAll(false);
    TakeEveryTap(false);
    m_spokenOf = {};
}

void LessonScreen::EndLesson()
{
    HideArrows();
    HideShade();
    m_isCentered = false;
}

void LessonScreen::HideAll()
{
    HideStep();
    EndLesson();
    boardHand->SetVisible(false);
}

// ---- Places told by numbers

void LessonScreen::ShowShade(const Area& area)
{
    m_shade = area;
    DarkenAll(false);
}

void LessonScreen::Cover(size_t which, const Area& area, bool catchesTouches)
{
    Image& cover = *covers[which];
    cover.GetRectTransform().SetLocalPosition(area.middle);
    cover.GetRectTransform().SetSize(area.size);
    cover.SetCatchesTouches(catchesTouches);
    cover.GetObject().SetActive(true);
}

static Routine CoverAfterAMoment(Ref<LessonScreen> screen, LessonScreen::Area area, bool catchesTouches)
{
    co_await Seconds(1);
    screen->Cover(1, area, catchesTouches);
}
void LessonScreen::CoverLater(const Area& area, bool catchesTouches) { StartRoutine(CoverAfterAMoment(this, area, catchesTouches)); }

void LessonScreen::HideShade()
{
    StopRoutines(); // another cover may be on its way
    m_shade = {};
    DarkenAll(false);
    Darken({});
    for (const Ref<Image>& cover : covers) Switch(cover, false);
}

// In a battle the top is free, elsewhere the middle, unless the box would lie on what it is about.
void LessonScreen::KeepSpeechAway(const SceneObject& target)
{
    constexpr float kHalfHeight = 120, kMargin = 30;
    constexpr float kHead = 200;    // of the speaker, who looks over his box
    constexpr float kLowest = -600; // for what fills the middle
    if (!IsSpeaking() || !target.HasRectTransform()) return;
    const Rect rect = target.GetRectTransform().GetRect();
    const float bottom = ToLocalPoint(*place, ToScreenPoint(target, {rect.x, rect.y, 0})).y,
                top = ToLocalPoint(*place, ToScreenPoint(target, {rect.Right(), rect.Top(), 0})).y;
    const bool isInBattle = SceneFlowManager::InBattleScene();
    for (const auto& [below, above] : {std::pair{kMargin, kHead}, {kMargin, kMargin}, {0.0f, 0.0f}}) // at worst they touch
        for (const float height : {isInBattle ? kTop : kMiddle, isInBattle ? kBottom : kTop, kBottom, kLowest})
            if (top < height - kHalfHeight - below || bottom > height + kHalfHeight + above) return MoveSpeech({0, height});
}

void LessonScreen::OnFrame()
{
    GuideScreen::OnFrame();
    if (m_shade) {
        shade->GetRectTransform().SetLocalPosition(m_shade->middle);
        shade->GetRectTransform().SetSize(m_shade->size);
        Switch(shade, true);
    }
    if (const Ref<SceneObject> target = m_spokenOf.Find()) KeepSpeechAway(*target);
}
