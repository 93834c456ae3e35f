#include "events/contests/LeagueBanner_R44.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/SeasonEvents.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(LeagueBanner_R44)
{
    FIELDS(leagueText, titleText)
    OPTIONAL_FIELDS(leagueIcon, leagueTransitionIcon)
    BUTTONS(OnClickTooltip)
}

void LeagueBanner_R44::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onLeagueUp, &LeagueBanner_R44::ShowLevel);
    ShowLevel(PlayerInfoScript::League().CurrentLeagueLevel());
}

void LeagueBanner_R44::ShowLevel(int level)
{
    Write(leagueText, Grouped(level));
    Write(titleText, ZQXLocalization::Fill("!!R44_RBEWRAPPER_LEAGUETITLE", level));
    if (leagueIcon && leagueTransitionIcon && level >= MiscParams::Instance().LeagueTransitionLevel)
        leagueIcon->SetSprite(leagueTransitionIcon);
}

void LeagueBanner_R44::OnClickTooltip()
{
    UIToolTipController::Instance()->Show(&leagueText->GetObject(), {.tailDirection = UIToolTipController::TailDirection::AutoLeftRight},
        ZQXLocalization::Fill("!!R44_RBEWRAPPER_LEAGUETOOLTIP", PlayerInfoScript::League().CurrentLeagueLevel()));
}
