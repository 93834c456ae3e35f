#include "factions/feud/FeudLook.h"

#include "factions/feud/FactionFeudManager.h"

DESCRIBE(FeudLook) {}

void FeudLook::OnEnabled()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (const Ptr<FactionFeudData>& feud = feuds.curFactionFeud ? feuds.curFactionFeud : feuds.prevFactionFeud)
        Show(FightCardTheme::Of(*feud));
}
