#include "store/screen/LeagueStore_r42.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/SeasonEvents.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(LeagueStore_r42)
{
    FIELDS(LeagueTitleText, toolTipParent)
    OPTIONAL_FIELDS(LeagueText, leagueIcon, leagueIconSpriteNew)
    BUTTONS(OnClickTooltip)
}

// The league comes a moment after the home, and some are in the store by then.
void LeagueStore_r42::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onLeagueDataUpdated, &LeagueStore_r42::Populate);
    Follow(this, ICMultiplayerEvent::onLeagueUp, [](LeagueStore_r42& self, int) { self.Populate(); });
}

void LeagueStore_r42::Populate()
{
    m_league = PlayerInfoScript::League().CurrentLeagueLevel();
    Write(LeagueText, Grouped(m_league));
    Write(LeagueTitleText, ZQXLocalization::Fill("!!R42_LEAGUE_STORE", m_league));
    if (leagueIcon && leagueIconSpriteNew && m_league >= MiscParams::Instance().LeagueTransitionLevel)
        leagueIcon->SetSprite(leagueIconSpriteNew);
}

void LeagueStore_r42::OnClickTooltip()
{
    UIToolTipController::Instance()->Show(toolTipParent, {}, ZQXLocalization::Fill("!!R42_LEAGUE_STORE_TOOLTIP", m_league));
}
