#include "pvp/cards/FightCardSelectTile.h"

#include "app/home/BottomMenuController.h"
#include "app/home/FightModeSelectController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/ItemEvents.h"
#include "items/RewardEntry.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardLook.h"
#include "pvp/cards/FightCardManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FightCardSelectTile)
{
    FIELDS(eventTitleText)
    OPTIONAL_FIELDS(look, progressText, timerText, TicketText, TicketImage, endTween)
    BUTTONS(OnClick)
}

void FightCardSelectTile::Populate(const Ptr<FightCard>& card)
{
    currentFightCard = card;
    ComeBack();
    if (!card) return;
    const FightCardData& row = *card->Data;
    Write(eventTitleText, ZQXLocalization::Get(card->Chapter->Name()));
    Write(progressText, ZQXLocalization::Get(card->Joined ? "!!FC_JOINED" : "!!FC_NOT_JOINED"));
    if (look) look->Show(*card);
    UpdateFightCardTicketUI();
    if (TicketImage) RewardEntry(row.TicketID).LoadItemTextureToImage(TicketImage);
    ShowTime();
}

void FightCardSelectTile::ComeBack()
{
    if (std::exchange(mIsEnded, false) && endTween) endTween->StopAndReset();
}

void FightCardSelectTile::OnEnabled()
{
    ComeBack(); // it may have been cut short while it faded away
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, &FightCardSelectTile::UpdateFightCardTicketUI);
    UpdateFightCardTicketUI();
    EverySecond(this, &FightCardSelectTile::ShowTime);
}

void FightCardSelectTile::UpdateFightCardTicketUI(bool)
{
    if (!currentFightCard) return;
    const FightCardData& row = *currentFightCard->Data;
    Write(TicketText, Format("{0}/{1}", Grouped(PlayerInfoScript::Resources().GetCurrencyAmount(row.TicketID)), row.TicketCost));
}

static std::string DescribeWhen(const FightCard& card)
{
    constexpr FeatureGating kGate = FeatureGating::LOBlitz;
    if (PlayerInfoScript::League().IsOnItsWay()) return "...";
    return PlayerInfoScript::League().IsFeatureUnlocked(kGate) ? card.DescribeTimeLeft() : PlayerLeagueManager::WhenOpens(kGate);
}

void FightCardSelectTile::ShowTime()
{
    if (!currentFightCard || mIsEnded) return;
    mIsEnded = currentFightCard->HasEnded();
    Write(timerText, DescribeWhen(*currentFightCard));
    if (mIsEnded) PlayTween(endTween, Bind(this, [](FightCardSelectTile& self) { self.endCallback(Ref<FightCardSelectTile>(&self)); }));
}

void FightCardSelectTile::OnClick()
{
    if (FightModeSelectController::WaitsForLeague(*this, Bind(this, &FightCardSelectTile::OnClick))) return;
    const Ref<BottomMenuController> menus = BottomMenuController::Instance();
    if (!menus->IsMenuUnlocked(MenuType::FightCard)) return menus->HandleOnClickLockedMenu(MenuType::FightCard);
    if (currentFightCard && !mIsEnded) FightCardManager::Instance()->OpenFightCard(currentFightCard);
}
