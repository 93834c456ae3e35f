#include "pvp/PostMatchVSC.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "battle/results/PostMatchController_r16.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "engine/core/Format.h"
#include "engine/system/Clock.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusLeagueData.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchVSC)
{
    FIELDS(vscGained, fillBar, vscAmountProgress, showTween, hideTween)
    OPTIONAL_FIELDS(fullVsc, VSCSound, VSCLightSound)
}

static constexpr float kPauseBeforeOutro = 0.8f;

Ptr<PostMatchRevealCommand> PostMatchVSC::Create(PostMatchController_r16& controller)
{
    const auto reveal = New<PostMatchRevealCommand>();
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const Ptr<LKTournamentPlayerData> standing = hub ? hub->CurrentTournamentPlayerData : nullptr;
    if (!controller.pvpReward || !standing || !standing->versusLeague) return reveal;
    m_gained = controller.pvpReward->vscDelta;
    m_earned = standing->earnedVersusCoins;
    m_limit = standing->versusLeague->VSCLimitPerPeriod;
    const Step fill = Walk(Bind(this, &PostMatchVSC::AnimateVSCBar), Bind(this, &PostMatchVSC::PopulateVSCBar));
    const Step cheer = When(Bind(this, [](PostMatchVSC& self) { return self.m_earned >= self.m_limit; }), Play(fullVsc));
    reveal->Add(When(Bind(this, [](PostMatchVSC& self) { return self.m_gained > 0; }),
        InOrder({Act(Bind(this, &PostMatchVSC::Populate)), Play(showTween), fill, cheer, Wait(kPauseBeforeOutro), Play(hideTween)})));
    return reveal;
}

void PostMatchVSC::Show(double coins)
{
    fillBar->SetNormalizedValue(m_limit > 0 ? float(coins / m_limit) : 1);
    Write(vscAmountProgress, Format("{0}/{1}", Grouped(ToInt(coins)), Grouped(m_limit)));
}

void PostMatchVSC::Populate()
{
    Write(vscGained, Format("+{0}", Grouped(m_gained)));
    Show(m_earned - m_gained);
}

Routine PostMatchVSC::AnimateVSCBar()
{
    PlaySound(VSCLightSound);
    if (VSCSound) ZQXSoundPlayer::Instance()->PlayLoopSound(VSCSound);
    constexpr double kSeconds = 1;
    for (double past = 0; past < kSeconds; past += Clock::GameDelta()) {
        Show(m_earned - m_gained * (1 - past / kSeconds));
        co_await NextFrame();
    }
    PopulateVSCBar();
}

void PostMatchVSC::PopulateVSCBar()
{
    StopSound();
    Show(m_earned);
}

void PostMatchVSC::StopSound()
{
    if (VSCSound && ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->StopLoopSound(VSCSound);
}
