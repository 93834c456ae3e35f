#include "pvp/club/FightClubResultsScript.h"

#include "app/home/FightModeSelectController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "campaign/CampaignRequests.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "events/missions/GameAchievementData.h"
#include "net/RequestBuilder.h"
#include "pvp/cards/CardPrizePath.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardLook.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Percent.h"
#include "ui/tweens/UITweenController.h"

static const ScreenFacts s_facts(
    "frontEnd_fight_card_results", {.barWhenLeft = TitleBarStays::UnlessHomeComes, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(FightClubResultsScript)
{
    TEMPLATE("Prefabs/frontEnd_fight_card_results");
    FIELDS(path, resultHeadlineText, matchesWonText)
    OPTIONAL_FIELDS(look, headerTween, pointsEarnedText, hpLeftText, totalTalentText, increaseTalentText, lineUp, wrestlerPrefab)
    BUTTONS(OnClickContinue)
}

// In per cent of the whole line-up.
static int GetHealthLeft(const FightCard& card)
{
    double left = 0, full = 0;
    for (const Ptr<WrestlerItem>& one : card.Wrestlers) {
        if (!one) continue;
        left += std::clamp(one->CurrentHP, 0, one->HP()); // boosts of the last match may have raised it
        full += one->HP();
    }
    return full > 0 ? ToInt(RoundHalfEven(left / full * 100)) : 0;
}

static std::string FindBoss(const FightCard& card)
{
    const Ptr<QuestLoadoutData> last = card.Matches().empty() ? nullptr : card.Matches().back()->SetLoadout();
    return last ? last->WrestlerID() : "";
}

Routine FightClubResultsScript::PushRoutine(Ptr<ScreenInfo> info)
{
    currentFightCard = info->Get<Ptr<FightCard>>("currentFightCard");
    isQuit = info->TryGet<bool>("isQuit");
    m_hasEnded = m_isLeaving = false;
    const FightCard& card = *currentFightCard;
    const Ptr<FightCardRewardsData> tier = card.GetRewardTier();
    const int won = card.GetNextUnlockedQuestIndex(), talent = card.GetTotalTalent(), health = GetHealthLeft(card);

    if (look) look->Show(card);
    path->Show(card, tier, /*isPlayers=*/true);
    ShowLineUp();
    Write(resultHeadlineText, ZQXLocalization::Get(card.IsOver() ? "!!FC_RESULTS_WELL_DONE"
                                                   : won > 0     ? "!!FC_RESULTS_NOT_BAD"
                                                                 : "!!CARD_NOTHING_WON"));
    Write(matchesWonText, Format("{0}/{1}", won, card.Matches().Count()));
    Write(totalTalentText, ZQXLocalization::GetFormattedNumber(talent));
    Write(hpLeftText, std::to_string(health) + PercentSign());
    const int gap = tier && tier != card.Rewards.back() ? tier->MaxTalent + 1 - talent : 0;
    Switch(increaseTalentText, gap >= 1);
    Write(increaseTalentText, ZQXLocalization::Fill("!!FC_RESULTS_CALLOUT_NEXT_TIER", gap));
    Switch(pointsEarnedText, !isQuit && card.IsOver());
    if (!isQuit && card.IsOver()) {
        const int points = talent / 10 + won * 1000 + health * 10;
        Write(pointsEarnedText, ZQXLocalization::Fill("!!CARD_POINTS", points));
        GameAchievementDataDataManager::CheckFC_FactionMS(card.Chapter, points, FindBoss(card));
    }
    co_await UIScreen::PushRoutine(info);
    if (card.IsOver()) PlayTween(headerTween);
    path->LightUp(/*oneByOne=*/true);
    if (isQuit) EndRun();
}

void FightClubResultsScript::ShowLineUp()
{
    Empty(lineUp);
    for (const Ptr<WrestlerItem>& one : currentFightCard->Wrestlers) {
        if (!one || !wrestlerPrefab) continue;
        const Ref<WrestlerTileScript> tile = Instantiate(wrestlerPrefab, lineUp)->GetComponentBelow<WrestlerTileScript>();
        tile->TileMode = WrestlerTileMode::PreMatchSelect;
        tile->Populate(one);
        tile->SetLockStatus(false);
        tile->UpdateWrestlerStatus();
    }
}

// ---- The end of the run

void FightClubResultsScript::EndRun()
{
    const MessageCallback answered =
        Bind(this, [](FightClubResultsScript& self, bool isAnswered, const Value&) { self.OnRunEnded(isAnswered); });
    Multiplayer::ExecuteWithBlocking(Multiplayer::ExitFightCard(currentFightCard->Data->ID, answered)->AlsoIfLost());
}

// Without an answer the card goes on, and the player can try again.
void FightClubResultsScript::OnRunEnded(bool isAnswered)
{
    if (isAnswered && !std::exchange(m_hasEnded, true)) currentFightCard->ApplyQuitState(isQuit);
    if (m_isLeaving) Exit();
}

void FightClubResultsScript::OnClickContinue()
{
    if (InputLock::IsLocked() || !UIManager::Instance()->IsIdle()) return;
    if (const Ref<FightModeSelectController> tab = FindOnStack<FightModeSelectController>()) tab->fightCardRefreshOnFocus = true;
    m_isLeaving = true;
    if (m_hasEnded) Exit();
    else EndRun();
}

void FightClubResultsScript::Exit()
{
    if (!FindOnStack<MainMenuStackRoot>()) return CloseScreen();
    if (TopMenuTitleBarController::HasInstance())
        TopMenuTitleBarController::Instance()->HideTitleBar(/*goBackward=*/true, std::string(MainMenuStackRoot::kShortName));
    UIManager::Instance()->QueuePopToScreen<MainMenuStackRoot>();
}
