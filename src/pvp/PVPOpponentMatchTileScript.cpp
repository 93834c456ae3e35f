#include "pvp/PVPOpponentMatchTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/hud/Boost.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "battle/rules/LinkBonusController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(PVPOpponentMatchTileScript)
{
    TEMPLATE("Prefabs/Versus/Opponent");
    FIELDS(OpponentSlot1, OpponentSlot2, OpponentName, OpponentElo, TeamTalent)
    OPTIONAL_FIELDS(OpponentLinkArt, val_BoostCounter)
    BUTTONS(OnClickTalent)
}

void PVPOpponentMatchTileScript::Populate(const Ptr<LKOpponentData>& opponent)
{
    mData = opponent;
    opponentItems = opponent->MakeWrestlers(/*aiLevel=*/0);
    const List<Ref<PVEPrepScreenWrestlerSlot>> slots = slotScripts();
    for (int i = 0; i < slots.Count(); ++i)
        slots[size_t(i)]->Populate(i < opponentItems.Count() ? opponentItems[size_t(i)] : nullptr, /*isOpponent=*/true, i);
    OpponentName->SetText(Text::Literal(opponent->playerName));
    OpponentElo->SetText(Grouped(opponent->elo));
    UpdateLinkBadge();
}

void PVPOpponentMatchTileScript::UpdateLinkBadge()
{
    int talent = 0;
    for (const Ptr<WrestlerItem>& superstar : opponentItems) talent += superstar->Talent();
    TeamTalent->SetText(ZQXLocalization::GetFormattedNumber(talent));
    PVEPrepScreenController::UpdateLinkAndTrainerIcons(slotScripts(), /*isOpponent=*/true, opponentItems);
    ShowLink(OpponentLinkArt, opponentItems.empty() ? nullptr : opponentItems[0], /*isOpponent=*/true);
    PVEPrepScreenController::ShowBoostCount(val_BoostCounter, opponentItems, /*isOpponent=*/true);
}

void PVPOpponentMatchTileScript::ShowLink(const Ref<Image>& picture, const Ptr<WrestlerItem>& superstar, bool isOpponent)
{
    const Ptr<Boost> link = superstar ? LinkBonusController::Instance()->GetLinkBoostWithWrestler(*superstar, isOpponent) : nullptr;
    Switch(picture, bool(link));
    if (!picture || !link) return;
    if (link->Icon) picture->SetSprite(link->Icon);
    else if (!link->IconODLPath.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(link->IconODLPath, picture);
}

// ---- The marks of classes that beat one of the player's

void PVPOpponentMatchTileScript::UpdateRPSFXSequence(float wait)
{
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : slotScripts()) slot->UpdateRPSFXSequence(wait);
}

void PVPOpponentMatchTileScript::StopRPSCoroutine()
{
    for (const Ref<PVEPrepScreenWrestlerSlot>& slot : slotScripts()) slot->StopRPSCoroutine();
}
