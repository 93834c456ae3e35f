#include "factions/feud/FactionFeudMatchSummaryTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionFeudMatchSummaryTileScript)
{
    TEMPLATE("Prefabs/Factions/FeudFighter");
    FIELDS(healthBar, val_hitPoints)
    OPTIONAL_FIELDS(wrestlerPortrait)
}

Ptr<PlayerState> FactionFeudMatchSummaryTileScript::FirstFighter(PlayerType side)
{
    if (!LKGame_R50::HasInstance()) return nullptr;
    const LKGame_R50& battle = *LKGame_R50::Instance();
    const List<Ptr<PlayerState>>& fighters = side == PlayerType::User ? battle.UserPlayers : battle.OpponentPlayers;
    return fighters.empty() ? nullptr : fighters.front();
}

void FactionFeudMatchSummaryTileScript::Populate()
{
    const Ptr<PlayerState> fighter = FirstFighter(PlayerType::User);
    const Ptr<WrestlerItem> superstar = fighter ? fighter->Wrestler : nullptr;
    Switch(Ref(this), bool(superstar));
    if (!superstar) return;
    const int left = std::max(int(fighter->HP()), 0), full = std::max(superstar->HP(), 1);
    healthBar->SetNormalizedValue(std::min(float(left) / float(full), 1.0f));
    val_hitPoints->SetText(Grouped(left) + "/" + Grouped(full));
    if (wrestlerPortrait) ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar->PortraitTextureBig(), wrestlerPortrait);
}
