// The ways to the fight cards: of links, notices and rewards, and back from a match.
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardData.h"
#include "pvp/cards/FightCardJump.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/club/FightClubController.h"
#include "social/DeepLinkManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"

static Routine OpenLineUp(Ptr<FightCard> card)
{
    const auto isOpen = [&] {
        const Ref<FightClubController> open = FindOnStack<FightClubController>();
        return open && open->currentFightCard == card;
    };
    if (!isOpen()) FightCardManager::Instance()->OpenFightCard(card);
    co_await Jump::Shows<FightClubController>();
}

Routine Jump::ToFightCard(Ptr<FightCard> card)
{
    co_await OpenLineUp(card);
    const Ref<FightClubController> lineup = FindOnStack<FightClubController>();
    if (lineup && lineup->canEnterMap()) lineup->OnClickContinue();
}

// "fightcard/Card_Matinee", and perhaps a prize to look at: its tier and its match, from 0.
static Routine FollowLink(DeepLink link)
{
    co_await Jump::UntilCalm();
    if (Jump::IsLocked(MenuType::FightCard)) co_return;
    const std::string id = ReplaceAll(link.Part(0), "%20", " ");
    const Ptr<FightCard> card =
        FightCardManager::Instance()->GetCurrentFightCards().Find([&](const Ptr<FightCard>& one) { return one->Data->ID == id; });
    if (!card) { // it is over: others run
        if (FightCardDataManager::Instance().GetData(id)) co_await Jump::ToMenu(MenuType::FightModal);
        co_return;
    }
    const int vip = PlayerInfoScript::Player().isVIPActive() ? PlayerInfoScript::Player().vipLevel() : 0;
    if (card->Chapter->VipReq() > vip) {
        co_await Jump::ToScreen("frontEnd_vip_required_info_popup", New<ScreenInfo>(ScreenInfo{{"vipLevel", card->Chapter->VipReq()}}));
        co_return;
    }
    co_await Jump::ToHome();
    int tier = 0, match = 0;
    if (!TryParseNumber(link.Part(1), tier) || !TryParseNumber(link.Part(2), match)) {
        co_await Jump::ToFightCard(card);
        co_return;
    }
    co_await OpenLineUp(card);
    FindOnStack<FightClubController>()->OpenRewardsPopup(tier, match);
}
static const DeepLinkTarget s_fightCard("fightcard", &FollowLink, SceneFlowManager::ReturnLocation::FightCard);

void DeepLinkManager::JumpToFightCardHub() { SetNextLink("fight"); }
void DeepLinkManager::JumpToFightCardReward(const Ptr<ChapterData>& chapter, int tier, int questIndex)
{
    const Ptr<FightCard> card = chapter ? FightCardManager::Instance()->GetFightCardOfChapterID(chapter->ID) : nullptr;
    if (card) SetNextLink("fightcard", {card->Data->ID, std::to_string(tier), std::to_string(questIndex)});
    else JumpToFightCardHub(); // it is over: others run
}
