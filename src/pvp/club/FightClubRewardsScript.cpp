#include "pvp/club/FightClubRewardsScript.h"

#include "battle/results/PostMatchController_r16.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "pvp/cards/CardPrizePath.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardLook.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts(
    "frontEnd_fight_card_rewards", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(FightClubRewardsScript)
{
    TEMPLATE("Prefabs/frontEnd_fight_card_rewards");
    FIELDS(path)
    OPTIONAL_FIELDS(look, titleLabel, tierTitleText, talentText, tierInfo, NextPrevButtons, foot, FullScreenCloseButtons)
    BUTTONS(OnClickNext, OnClickPrev)
}

Routine FightClubRewardsScript::PushRoutine(Ptr<ScreenInfo> info)
{
    currentFightCard = info->Get<Ptr<FightCard>>("currentFightCard");
    const FightCard& card = *currentFightCard;
    m_own = card.GetCurrentTier() - 1;
    if (info->KeyExists("tierPreview")) {
        const int tier = info->Get<int>("tierPreview");
        const int place = card.Rewards.FindIndex([&](const Ptr<FightCardRewardsData>& one) { return one->Tier == tier; });
        if (place >= 0) m_own = place;
    }
    m_shown = m_own;
    if (look) look->Show(card);
    Write(titleLabel, ZQXLocalization::Get(card.Chapter->Name()));
    Switch(tierInfo, card.Rewards.size() > 1);
    postMatchController = info->TryGet<Ref<PostMatchController_r16>>("postMatchController");
    const bool canTurn = card.Rewards.size() > 1 && !card.Joined;
    Switch(NextPrevButtons, canTurn);
    Switch(FullScreenCloseButtons, bool(postMatchController));
    Switch(foot, canTurn || postMatchController);
    ShowTier();
    co_await UIScreen::PushRoutine(info);
    const int match = info->KeyExists("questIndexPreview") ? info->Get<int>("questIndexPreview") : -1;
    path->LightUp(/*oneByOne=*/match < 0);
    if (match >= 0) path->ScrollTo(match);
}

void FightClubRewardsScript::Back()
{
    if (!UIManager::Instance()->IsIdle()) return;
    if (const Ref<PostMatchController_r16> results = std::exchange(postMatchController, nullptr)) results->OnClickExitFightCard();
    CloseScreen();
}

void FightClubRewardsScript::ShowTier()
{
    const List<Ptr<FightCardRewardsData>>& tiers = currentFightCard->Rewards;
    const Ptr<FightCardRewardsData> tier = m_shown < tiers.Count() ? tiers[size_t(m_shown)] : nullptr;
    path->Show(*currentFightCard, tier, m_shown == m_own);
    if (!tier) return;
    Write(tierTitleText, ZQXLocalization::Fill("!!FC_TIER", tier->Tier));
    Write(talentText, tier == tiers.back() ? ZQXLocalization::Fill("!!CARD_TALENT_FROM", tier->MinTalent)
                                           : ZQXLocalization::Fill("!!CARD_TALENT_RANGE", tier->MinTalent, tier->MaxTalent));
}

// Round and round.
void FightClubRewardsScript::Turn(int by)
{
    const int count = currentFightCard->Rewards.Count();
    if (count < 2) return;
    m_shown = (m_shown + by + count) % count;
    ShowTier();
    path->LightUp(/*oneByOne=*/false);
}
