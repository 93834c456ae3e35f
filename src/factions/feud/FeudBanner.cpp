#include "factions/feud/FeudBanner.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FeudWays.h"
#include "factions/members/AllianceLogoData.h"
#include "pvp/cards/FightCardLook.h"
#include "ui/TemplateParts.h"

DESCRIBE(FeudBanner)
{
    FIELDS(val_FeudTitle, val_FrontPageTimerType, val_FrontPageTimer, val_MainInfo, val_FactionWarScore, PendingFactionImage)
    OPTIONAL_FIELDS(look)
    BUTTONS(OnClickHelp)
}

using Feuds = FactionFeudManager;
using enum FeudHub::DisplayMode;

void FeudBanner::OnEnabled() { EverySecond(this, &FeudBanner::ShowTime); }

void FeudBanner::Show(FeudHub::DisplayMode mode)
{
    const Feuds& feuds = *Feuds::Instance();
    m_mode = mode;
    if (look && feuds.curFactionFeud) look->Show(FightCardTheme::Of(*feuds.curFactionFeud));
    Write(val_FeudTitle, feuds.curFactionFeud ? ZQXLocalization::Get(feuds.curFactionFeud->Name) : "");
    UpdateMainInfoText(DescribeSituation());
    if (const Ptr<Sprite> emblem = AllianceLogoDataManager::GetSelfSprite()) PendingFactionImage->SetSprite(emblem);
    Write(val_FactionWarScore,
        ZQXLocalization::GetFormattedNumber(feuds.curAllianceMatchup ? feuds.curAllianceMatchup->factionWarScore : feuds.warScoreFaction));
    ShowTime();
}

// The old words go before the new ones come, so that one notices.
void FeudBanner::UpdateMainInfoText(const std::string& words)
{
    if (val_MainInfo->GetText() == words) return;
    m_telling.Stop();
    if (val_MainInfo->GetText().empty() || !GetObject().IsActive()) return val_MainInfo->SetText(words);
    val_MainInfo->SetText("");
    m_telling = StartRoutine(TellSoon(words));
}
Routine FeudBanner::TellSoon(std::string words)
{
    co_await RealSeconds(0.1f);
    val_MainInfo->SetText(words);
}

std::string FeudBanner::DescribeSituation() const
{
    const Feuds& feuds = *Feuds::Instance();
    const int members = FeudHub::membersPerTeam();
    if (!feuds.curFactionFeud) return {};
    if (m_mode == PendingSearching)
        return ZQXLocalization::Fill("!!FF_INFOBOX_SEARCHING", PlayerInfoScript::BuildSeasonDaysString(feuds.searchElapsedTime()));
    if (m_mode == PendingJoined) return ZQXLocalization::Fill("!!FF_INFOBOX_WAITING", members);
    if (!FeudHub::HasLineUp()) return ZQXLocalization::Fill("!!FF_INFOBOX_WAITING_NEW", members);
    return ZQXLocalization::Get(feuds.curState() == Feuds::Upcoming ? "!!FF_INFOBOX_UPCOMING" : "!!FF_INFOBOX_LINEUP_READY");
}

void FeudBanner::ShowTime()
{
    const Ptr<FactionFeudData>& feud = Feuds::Instance()->curFactionFeud;
    if (!feud || m_mode == Unset) return;
    const int64_t now = TFUtils::EpochTime(), untilStart = feud->startTime - now, untilEnd = feud->endTime - now;
    Write(val_FrontPageTimerType, ZQXLocalization::Get(untilStart > 0 ? "!!STARTS_IN" : "!!FF_TIME_LEFT"));
    Write(val_FrontPageTimer, PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(untilStart > 0 ? untilStart : untilEnd, 0)));
    if (m_mode == PendingSearching) Write(val_MainInfo, DescribeSituation());
}

void FeudBanner::OnClickHelp() { FeudWays::ShowRules(); }
