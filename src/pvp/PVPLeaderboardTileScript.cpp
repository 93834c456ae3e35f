#include "pvp/PVPLeaderboardTileScript.h"

#include "core/OptionalFields.h"
#include "engine/ui/Text.h"
#include "pvp/LKLeaderboard.h"
#include "ui/TemplateParts.h"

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
    Write(RankUpText, std::to_string(entry->rankpointdelta));
    Write(RankDownText, std::to_string(entry->rankpointdelta));
}
