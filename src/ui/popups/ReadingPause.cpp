#include "ui/popups/ReadingPause.h"

#include "app/startup/SceneFlowManager.h"
#include "core/InputLock.h"
#include "engine/core/Reset.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Frame.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ReadingPause) {}

static constexpr float kLength = 0.5f;        // seconds; a second tap follows the first one sooner
static constexpr float kLengthOfPage = 0.33f; // after a page has faded in, which is half a second after it could be seen
static constexpr float kLongestWay = 2;       // whoever waits longer for an answer is no longer about to press
static constexpr float kRest = 0.15f;         // seconds; some pages answer a press only some frames later
static constexpr float kLongestFrame = 0.05f; // a picture that comes late is read late
static constexpr float kFinger = 0.3f;        // inches; a second tap lands no farther from the first one
static float s_left = 0, s_leftOfPage = 0;
static bool s_isForAll = false;
static Vector2 s_place;       // of the second tap, which nobody hears
static Vector2 s_finger;      // where it has pressed last
static float s_leftOfWay = 0; // until then, what comes has been asked for by that press
static const OnReload reset([] { s_left = s_leftOfPage = 0; });

// What the last press has asked for. In a battle input is also locked while the fighters act.
static bool IsOnItsWay()
{
    if (UIManager::HasInstance() && !UIManager::Instance()->IsIdle()) return true;
    return InputLock::IsLocked(true) && !SceneFlowManager::InBattleScene();
}

static void Advance()
{
    const float passed = std::min(Clock::UnscaledDelta(), kLongestFrame);
    s_left -= passed;
    s_leftOfWay -= passed;
    if (IsOnItsWay()) return;
    s_leftOfWay = std::min(s_leftOfWay, kRest);
    s_leftOfPage -= passed;
}
static const bool s_hooked = OnStep(FrameStep::EndOfFrame, Advance);

void ReadingPause::Follow(Vector2 finger)
{
    s_finger = finger;
    s_leftOfWay = kLongestWay;
}

// Each key is a finger that always comes down in one place, far from the screen.
static Vector2 PlaceOf(Key key) { return {-10'000.0f * float(1 + int(key)), 0}; }
void ReadingPause::Follow(Key key) { Follow(PlaceOf(key)); }
bool ReadingPause::HearsKey(Key key, bool costs) { return !IsForAll() && HearsPress(PlaceOf(key), costs); }

void ReadingPause::Begin()
{
    s_left = kLength;
    s_place = s_finger;
    s_isForAll = s_leftOfWay <= 0;
}

void ReadingPause::BeginForAll()
{
    Begin();
    s_isForAll = true;
}

void ReadingPause::BeginAtFinger()
{
    if (IsForAll()) return;
    Begin();
    s_isForAll = false;
}

void ReadingPause::BeginPage() { s_leftOfPage = kLengthOfPage; }

bool ReadingPause::IsOn() { return s_left > 0; }
bool ReadingPause::IsForAll() { return IsOn() && s_isForAll; }
bool ReadingPause::HearsPress(Vector2 place, bool costs)
{
    const bool isSecondTap = Distance(s_place, place) < kFinger * Device::Facts().dotsPerInch;
    return costs ? !IsOn() && s_leftOfPage <= 0 : !IsOn() || !isSecondTap;
}
