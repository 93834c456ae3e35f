/*
 * Measures in real time how long a battle runs by itself and at raised speeds, and hands the
 * totals over as texts. OnAutoPlay and OnSpeed each close the running stretch before they begin
 * another. Close ends what is still running, collects the totals and resets the one shared object,
 * including the quiz flags.
 */
#include "analytics/BattlePace.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/SpindleSettingManager.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"

#include <cmath>

std::string AutoPlayDataAnalytic::ToText() const
{
    return Json::Write(ValueMap{{"is_default", isDefault}, {"duration", int(duration)}, {"times_used", timesUsed},
        {"bot_puzzle_showed", botPuzzleShowed}, {"bot_puzzle_solved", botPuzzleSolved}});
}

std::string SpeedUpDataAnalytic::ToText() const
{
    return Json::Write(ValueMap{{"speed", speed}, {"duration", int(duration)}, {"times_used", timesUsed}});
}

BattlePace& BattlePace::Current()
{
    static BattlePace pace;
    return pace;
}

static bool IsOpen(FeatureGating feature)
{
    return PlayerInfoScript::HasInstance() && PlayerInfoScript::League().IsFeatureUnlocked(feature);
}

void BattlePace::OnAutoPlay(bool isOn)
{
    if (!IsOpen(FeatureGating::AutoPlay) || (isOn && m_autoPlaySince >= 0)) return;
    const bool isSaved = SpindleSettingManager::Saved().AutoPlay;
    // The quiz flags are copied only when the entry is created, so they must be set before that.
    if (!m_autoPlay && (isOn || isSaved))
        m_autoPlay = {.isDefault = isSaved, .botPuzzleShowed = botPuzzleShowed, .botPuzzleSolved = botPuzzleSolved};
    if (!m_autoPlay) return;
    // On at 10, off at 25, on at 40 and closed at 50 makes 25 s and two uses.
    if (m_autoPlaySince >= 0) m_autoPlay->duration += float(Clock::Real() - m_autoPlaySince);
    m_autoPlaySince = isOn ? Clock::Real() : -1;
    m_autoPlay->timesUsed += isOn;
}

void BattlePace::OnSpeed(float speed)
{
    constexpr float kSame = 0.001f;
    if (!IsOpen(FeatureGating::SpeedUp)) return;
    if (m_speed >= 0) m_speeds[size_t(m_speed)].duration += float(Clock::Real() - m_speedSince);
    m_speed = -1;
    m_speedSince = Clock::Real();
    if (speed <= 1 + kSame) return;
    for (int i = 0; i < m_speeds.Count(); ++i)
        if (std::abs(m_speeds[size_t(i)].speed - speed) < kSame) m_speed = i;
    // A new speed starts at -1 and is raised to 0 below; choosing it again makes 1.
    if (m_speed < 0) {
        m_speed = m_speeds.Count();
        m_speeds.Add({.speed = speed});
    }
    ++m_speeds[size_t(m_speed)].timesUsed;
}

Value BattlePace::Close()
{
    // Running stretches must be booked before the totals are read, or the last one would be
    // missing.
    if (m_autoPlaySince >= 0) OnAutoPlay(false);
    if (m_speed >= 0) OnSpeed(1);
    const Value fields = ValueMap();
    if (m_autoPlay && m_autoPlay->duration > 0) fields.Set("autoplay", m_autoPlay->ToText());
    List<std::string> speeds;
    for (const SpeedUpDataAnalytic& one : m_speeds) speeds.Add(one.ToText());
    if (!speeds.empty()) fields.Set("speed_up", "[" + JoinTexts(speeds, ",") + "]");
    *this = {};
    return fields;
}
