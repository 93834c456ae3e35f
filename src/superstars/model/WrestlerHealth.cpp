#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

// Health outlives battles. Three stored values tell all: the health at a moment, that moment, and when it was knocked out.

static uint32_t Now() { return TFUtils::EpochTimeUint(); }

// Points per second. With the setting, those with more health than their row regain it in the same time.
static float RecoveryRate(const WrestlerItem& wrestler)
{
    float rate = wrestler.Form->HpRecoveryRate();
    int rowHealth = wrestler.Form->MaxHP();
    if (!MiscParams::Instance().HPRecoveryScalingWithHP || rowHealth == 0) return rate;
    return rate * float(wrestler.HP()) / float(rowHealth);
}

bool WrestlerItem::SetCurrentHP(int hp)
{
    uint32_t now = Now();
    bool full = hp >= HP();
    HPInjuredTime = hp < 1 ? now : 0;
    CurrentHP = hp;
    HPUpdatedTime = full ? 0 : now;
    return full;
}

int WrestlerItem::GetCurrentHP()
{
    if (IsInjured()) return 0;
    const int full = HP();
    if (HPUpdatedTime == 0) return CurrentHP = ToInt(RoundHalfEven(HPRemainPerc * full));
    const uint32_t now = Now();
    if (HPUpdatedTime > now) HPUpdatedTime = now; // a clock ahead of the server's
    float rate = InFightCard || InFactionFeud ? 0 : RecoveryRate(*this);
    int64_t value = int64_t(CurrentHP) + ToInt(rate * float(now - HPUpdatedTime));
    if (value < full) return int(std::max<int64_t>(value, 0));
    HPUpdatedTime = 0;
    return CurrentHP = full;
}

bool WrestlerItem::IsInjured()
{
    if (HPInjuredTime == 0) return false;
    int64_t left = GetTimeUntilRecoveryFromInjury();
    if (left >= 0) return true;
    RecoveryFromInjury(ToInt(RecoveryRate(*this) * float(-left)));
    return false;
}
void WrestlerItem::RecoveryFromInjury(int hp)
{
    HPInjuredTime = 0;
    SetCurrentHP(std::max(hp, 1));
}
bool WrestlerItem::isDefeatedFF() { return IsInjured() || CurrentHP < 1; }

int64_t WrestlerItem::GetRecoveryTimeFromInjury() const { return int64_t(MiscParams::Instance().GetInjuryMinute(Form->Rarity())) * 60; }
uint32_t WrestlerItem::GetTimeOfRecovery() const
{
    return HPInjuredTime == 0 ? 0 : Saturate<uint32_t>(double(HPInjuredTime + GetRecoveryTimeFromInjury()));
}
// For a locked superstar time stands still, at 0.
int64_t WrestlerItem::GetTimeUntilRecoveryFromInjury() const
{
    if (HPInjuredTime == 0) return 0;
    return int64_t(GetTimeOfRecovery()) - (InFightCard || InFactionFeud ? 0 : int64_t(Now()));
}

int WrestlerItem::GetTimeUntilFullHealth()
{
    int current = GetCurrentHP();
    int64_t waiting = current < 1 ? GetTimeUntilRecoveryFromInjury() : 0;
    if (current >= HP()) return Saturate<int>(double(waiting));
    float rate = RecoveryRate(*this);
    if (!(rate > 0)) return INT32_MAX;
    return Saturate<int>(double(waiting + ToInt(float(HP() - current) / rate)));
}
