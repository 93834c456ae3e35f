#include "ui/popups/ReadingPause.h"

#include "engine/core/Reset.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

DESCRIBE(ReadingPause) {}

static constexpr float kLength = 0.5f;        // seconds; a second tap follows the first one sooner
static constexpr float kLongestFrame = 0.05f; // a picture that comes late is read late
static float s_left = 0;
static const OnReload reset([] { s_left = 0; });

static void Advance() { s_left -= std::min(Clock::UnscaledDelta(), kLongestFrame); }
static const bool s_hung = OnStep(FrameStep::EndOfFrame, Advance);

void ReadingPause::Begin() { s_left = kLength; }
bool ReadingPause::IsOn() { return s_left > 0; }
