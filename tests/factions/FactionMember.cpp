#include "tests/factions/FactionMember.h"

#include "engine/scene/Scene.h"
#include "localserver/people/Person.h"

bool FactionMember::Begins(int hoursAhead)
{
    server.GoAhead(hoursAhead);
    server.Change({{"faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}}}});
    SceneManager::Load("SpindleStartUpScene");
    return ReachesFrontEnd();
}
