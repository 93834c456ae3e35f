#include "superstars/recruit/MusicDucking.h"

#include "app/assets/ZQXMusicController.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Reset.h"
#include "engine/system/Clock.h"

static constexpr float kQuiet = 0.15f;

static float s_usual = 1; // the volume before
static bool s_isLow = false;
static RoutineHandle s_fade;
static const OnReload s_reset([] {
    s_isLow = false;
    s_fade = {};
});

static Routine Fade(Ref<AudioSource> music, float to, float seconds)
{
    while (music && music->volume != to) {
        const float step = Clock::GameDelta() / seconds;
        music->volume = music->volume > to ? std::max(music->volume - step, to) : std::min(music->volume + step, to);
        co_await NextFrame();
    }
}

// On the music itself, since stages and screens go before it is back.
static void FadeTo(float volume, float seconds)
{
    const Ref<ZQXMusicController>& music = ZQXMusicController::Instance();
    s_fade.Stop();
    if (music && music->GetMusicSource()) s_fade = music->StartRoutine(Fade(music->GetMusicSource(), volume, seconds));
}

void MusicDucking::Lower(float seconds)
{
    const Ref<ZQXMusicController>& music = ZQXMusicController::Instance();
    if (!music || !music->GetMusicSource()) return;
    if (!std::exchange(s_isLow, true)) s_usual = std::max(music->GetMusicSource()->volume, kQuiet);
    FadeTo(std::min(kQuiet, s_usual), seconds);
}

void MusicDucking::Restore(float seconds)
{
    if (std::exchange(s_isLow, false)) FadeTo(s_usual, seconds);
}
