/*
 * Plays the game at random through the same input calls a person's touches and keys would cause.
 * Act rolls for one action, carries it out and lets some frames pass. FindTargets supplies the
 * places to press, and the counts in Pressed steer later presses towards places that were pressed
 * less. Fingers and keys that go down come up again before the action returns, so the next one
 * starts with none held.
 */
#include "tests/app/HastyPlayer.h"

#include "app/startup/SceneFlowManager.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/ui/Control.h"
#include "engine/ui/RectTransform.h"
#include "ui/stack/UIManager.h"

#include <algorithm>

static constexpr int kLooks = 40; // at single points of the screen, for what is no control

std::map<std::string, int>& HastyPlayer::Pressed()
{
    // One map for the whole process, so the counts carry over from one player to the next.
    static std::map<std::string, int> pressed;
    return pressed;
}

static Vector2 AnyPoint() { return {Random::Value() * Screen::Size().x, Random::Value() * Screen::Size().y}; }

static std::string ScreenName()
{
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    return top ? top->m_PrefabShortName : SceneManager::GetActive().GetName();
}

// Copies in a list count as one.
static std::string KindName(const SceneObject& object)
{
    // Slot3(Clone) and Slot12(Clone) both become Slot, so a long list does not look like many
    // places that were never pressed.
    std::string name = ReplaceAll(object.GetName(), "(Clone)", "");
    std::erase_if(name, [](char c) { return c >= '0' && c <= '9'; });
    return name;
}

static std::string PlaceOf(const SceneObject& object)
{
    return ScreenName() + " " + (object.GetParent() ? KindName(*object.GetParent()) + "/" : "") + KindName(object);
}

std::vector<HastyPlayer::Target> HastyPlayer::FindTargets()
{
    std::vector<Target> targets;
    const auto look = [&](Vector2 point) {
        // Takes what a touch at this point would really hit, so a covered control yields whatever
        // lies above it. A click handler is preferred, and one for pressing down is the fallback.
        const RayHit hit = EventSystem::Current().RayCast(point);
        Ref<SceneObject> object = hit.object ? FindHandler<PointerClickHandler>(hit.object) : nullptr;
        if (hit.object && !object) object = FindHandler<PointerDownHandler>(hit.object);
        if (object) targets.push_back({point, PlaceOf(*object)});
    };
    const Rect screen{0, 0, Screen::Size().x, Screen::Size().y};
    for (const Ref<Control>& control : FindEvery<Control>()) {
        if (!control->CanBePressed() || !control->GetObject().HasRectTransform()) continue;
        const Vector2 point = ToScreenPoint(control->GetObject(), Vector3(control->GetObject().GetRectTransform().GetRect().Center()));
        if (screen.Contains(point)) look(point);
    }
    for (int i = 0; i < kLooks; i++) look(AnyPoint());
    return targets;
}

// Rounds up so that a short wait is not lost: 10 frames at 4 a time give (10 + 3) / 4 = 3 steps,
// while 0 frames give none. m_framesAtOnce must be at least 1.
void HastyPlayer::Pass(int frames) { Frames((frames + m_framesAtOnce - 1) / m_framesAtOnce); }

void HastyPlayer::Tap(Vector2 point)
{
    Input::TouchDown(0, point);
    Pass(1 + Random::Below(4));
    Input::TouchUp(0, point);
    Pass(1);
}

bool HastyPlayer::PressSomething()
{
    std::vector<Target> targets = FindTargets();
    if (targets.empty()) return false;
    Random::Shuffle(targets);
    const auto count = [](const Target& target) { return Pressed()[target.place]; };
    // Three times in four the least pressed place wins, otherwise any target. min_element returns
    // the first of equals, so the shuffle above is what makes ties random, and it makes targets[0]
    // a random choice.
    const Target target = Random::Below(4) ? *std::ranges::min_element(targets, {}, count) : targets[0];
    LogInfo("The hasty player presses " + target.place);
    Pressed()[target.place]++;
    Tap(target.point);
    return true;
}

void HastyPlayer::PressBack()
{
    LogInfo("The hasty player goes back from " + ScreenName());
    Input::KeyDown(Key::Escape);
    Pass(1);
    Input::KeyUp(Key::Escape);
    Pass(1);
}

void HastyPlayer::Swipe(Vector2 from, Vector2 to, int frames)
{
    Input::TouchDown(0, from);
    // Starts at 1 so that the last move lands exactly on the goal: 4 frames give 0.25, 0.5, 0.75
    // and 1. The touch is seen for a frame before it first moves.
    for (int i = 1; i <= frames; i++) {
        Pass(1);
        Input::TouchMove(0, Lerp(from, to, float(i) / float(frames)));
    }
    Pass(1);
    Input::TouchUp(0, to);
    Pass(1);
}

void HastyPlayer::PressWithTwoFingers()
{
    const std::vector<Target> targets = FindTargets();
    if (targets.size() < 2) return;
    // The two picks are independent, so both fingers may land on the same target.
    const Target &one = targets[size_t(Random::Below(int(targets.size())))], &other = targets[size_t(Random::Below(int(targets.size())))];
    LogInfo("The hasty player presses " + one.place + " and " + other.place);
    Input::TouchDown(0, one.point);
    Input::TouchDown(1, other.point);
    Pass(1 + Random::Below(6));
    Input::TouchUp(Random::Below(2), one.point);
    Pass(Random::Below(3));
    Input::TouchUp(0, one.point);
    Input::TouchUp(1, other.point);
    Pass(1);
}

void HastyPlayer::Type()
{
    static const char* const kWords[] = {"Robin", "", " ", "{0}", "!!OK", "<b>x", "ÄÖÜ ß", "力士", "👍👍", "0", "-1",
        "99999999999999999999", "'; --", "A name that is much too long for anybody who would have to shout it across the hall"};
    const std::string words = kWords[Random::Below(int(std::size(kWords)))];
    LogInfo("The hasty player types '" + words + "'");
    Input::Type(words);
    Pass(1);
    const Key key = Random::Below(2) ? Key::Return : Key::Backspace;
    Input::KeyDown(key);
    Pass(1);
    Input::KeyUp(key);
    Pass(1);
}

void HastyPlayer::LookAway()
{
    App::SetFocused(false);
    const bool isPaused = Random::Below(2);
    if (isPaused) App::SetPaused(true);
    Pass(Random::Below(600));
    Rest();
}

void HastyPlayer::Rest()
{
    App::SetPaused(false);
    App::SetFocused(true);
    // No action here uses fingers other than 0 and 1. Only those still down are lifted, so Rest
    // can also be called when nothing is held.
    for (int finger : {0, 1})
        if (Input::FindTouch(finger)) Input::TouchUp(finger, {});
    Pass(1);
}

void HastyPlayer::Act()
{
    const Vector2 size = Screen::Size(), point = AnyPoint();
    // In battle about one act in three is a swipe by an eighth of the width, 45 on a screen 360
    // wide. It returns at once, without the pause at the end.
    if (SceneFlowManager::InBattleScene() && Random::Below(3) == 0) {
        const float gem = size.x / 8;
        const Vector2 from{point.x, point.y * 0.52f}; // where the board lies
        return Swipe(from, from + (Random::Below(2) ? Vector2{gem, 0} : Vector2{0, gem}), 1);
    }
    // The limits add up, so each share is the distance to the one before: 66 in 100 press
    // something, 9 go back, 10 swipe, and the last 3 just wait.
    const int dice = Random::Below(100);
    if (dice < 66) PressSomething();
    else if (dice < 75) PressBack();
    else if (dice < 85) Swipe(point, Random::Below(2) ? Vector2{point.x, AnyPoint().y} : AnyPoint(), 2 + Random::Below(10));
    else if (dice < 89) PressWithTwoFingers();
    else if (dice < 93) Type();
    else if (dice < 94) LookAway();
    else if (dice < 95) App::SetSize(Random::Below(2) ? 360 : 450, Random::Below(2) ? 640 : 1000);
    else if (dice < 97) Screen::Capture(); // else nothing is drawn without a window
    else Pass(Random::Below(300));
    // Mostly a pause of under 12 frames, which often falls into a running transition; one time in
    // four it may last up to 89.
    Pass(Random::Below(Random::Below(4) ? 12 : 90));
}
