#include "pvp/club/FightClubLoseMatchScript.h"

#include "battle/results/PostMatchController_r16.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardLook.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static const ScreenFacts s_facts(
    "frontEnd_fight_card_lose_match", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(FightClubLoseMatchScript)
{
    TEMPLATE("Prefabs/frontEnd_fight_card_lose_match");
    FIELDS(injuredMessageText)
    OPTIONAL_FIELDS(look, injuredTile, opponentTile, healthText, healthBar)
    BUTTONS(OnClickContinue)
}

static void ShowFighter(const Ref<WrestlerTileScript>& tile, const Ptr<WrestlerItem>& superstar)
{
    Switch(tile, bool(superstar));
    if (!tile || !superstar) return;
    tile->TileMode = WrestlerTileMode::MapPortrait;
    tile->Populate(superstar);
}

Routine FightClubLoseMatchScript::PushRoutine(Ptr<ScreenInfo> info)
{
    postMatchController = info->TryGet<Ref<PostMatchController_r16>>("postMatchController");
    if (const Ptr<FightCard> card = info->TryGet<Ptr<FightCard>>("currentFightCard"); card && look) look->Show(*card);
    const LKGame_R50& battle = *LKGame_R50::Instance();
    const Ptr<PlayerState> own = battle.UserPlayers.empty() ? nullptr : battle.UserPlayers[0];
    const Ptr<PlayerState> foe = battle.OpponentPlayers.empty() ? nullptr : battle.OpponentPlayers[0];
    ShowFighter(injuredTile, own ? own->Wrestler : nullptr);
    ShowFighter(opponentTile, foe ? foe->Wrestler : nullptr);
    if (own && own->Wrestler) Write(injuredMessageText, ZQXLocalization::Fill("!!FC_LOSE_INJURED", own->Wrestler->Form->Name()));
    if (foe) {
        const int left = std::max(int(foe->HP()), 0), full = std::max(int(foe->MaxHP), left);
        Write(healthText, Format("{0}/{1}", Grouped(left), Grouped(full)));
        if (healthBar) healthBar->SetNormalizedValue(full > 0 ? float(left) / float(full) : 0);
    }
    return UIScreen::PushRoutine(info);
}

void FightClubLoseMatchScript::OnClickContinue()
{
    if (IsClosing()) return;
    if (const Ref<PostMatchController_r16> results = std::exchange(postMatchController, nullptr)) results->OnClickExitFightCard();
    CloseScreen();
}
