#include "core/ServerHours.h"

#include "core/TFUtils.h"
#include "engine/core/Reset.h"
#include "engine/system/Frame.h"

static constexpr int64_t kHour = 3600, kDay = 24 * kHour;
static constexpr int64_t kMargin = 2; // s: by then the server has settled what ended

static int64_t s_last; // of the last look, in s; 0 before the first
static const OnReload s_reset([] { s_last = 0; });

static void Strike()
{
    const int64_t now = TFUtils::EpochTime() - kMargin, last = s_last ? std::exchange(s_last, now) : (s_last = now);
    if (now / kDay != last / kDay) ServerHours::onNewDay();
    if (now / kHour != last / kHour) ServerHours::onNewHour();
}
static const bool s_strikes = OnStep(FrameStep::Frames, Strike);
