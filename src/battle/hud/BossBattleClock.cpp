#include "battle/hud/BossBattleClock.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

static constexpr int kSoon = 60; // seconds
static const Color kCalm(0.97f, 0.98f, 1), kHurry(1, 0.58f, 0.6f);

DESCRIBE(BossBattleClock) { FIELDS(left) }

DateTime BossBattleClock::s_end;

void BossBattleClock::OnFrame()
{
    const bool isKnown = s_end != DateTime();
    Switch(left, isKnown);
    const int seconds = isKnown ? std::max(0, int((s_end - TFUtils::BattleServerTimeUtc()).TotalSeconds())) : 0;
    if (!isKnown || std::exchange(m_shown, seconds) == seconds) return;
    Write(left, ZQXLocalization::Fill("!!BOSS_HUD_LEFT", DateTime::FromUnix(seconds).ToText("m:ss")));
    if (left) left->SetColor(seconds > kSoon ? kCalm : kHurry);
}
