#include "pvp/PVPLeaderboardTileScript.h"

#include "core/OptionalFields.h"
#include "engine/ui/Text.h"
#include "pvp/LKLeaderboard.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(PVPLeaderboardTileScript)
{
    TEMPLATE("Prefabs/Versus/RankRow");
    OPTIONAL_FIELDS(MySelfGroup, RankUpObject, RankDownObject, RankEvenObject, RankUpText, RankDownText)
}

void PVPLeaderboardTileScript::Populate(const Ptr<LKLeaderboardEntry>& entry)
{
    ShowPlace(entry->rank, entry->rankpoint);
    ShowName(userNameText, entry->playername);
    ShowFaction(factionNameText, entry->alliancename);
    Switch(MySelfGroup, entry->isPlayer);
    Switch(RankUpObject, entry->rankpointdelta > 0);
    Switch(RankDownObject, entry->rankpointdelta < 0);
    Switch(RankEvenObject, entry->rankpointdelta == 0);
    Write(RankUpText, Grouped(entry->rankpointdelta));
    Write(RankDownText, Grouped(entry->rankpointdelta));
}
