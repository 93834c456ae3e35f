#include "battle/results/PostMatchBattleCurrency_R46.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/RewardManager.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreManager.h"
#include "campaign/Book_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchBattleCurrency_R46)
{
    FIELDS(currencyShow, currencyHide, boostShow, currencyImage, currencyVal, titleVal, progressVal, rewardBoostText, progressSlider)
    FIELDS(loseGO, rewardBoostGO)
    OPTIONAL_FIELDS(FillProgressBarSound, sliderFillTimeSeconds, boostCurrencyTimeSeconds, pauseBeforeOutro)
}

static float Boost()
{
    const Ptr<BattleScore> score = BattleScoreManager::Score();
    return score ? score->enforcerRewardBoostVal : 0;
}

bool PostMatchBattleCurrency_R46::HasCurrencyReward()
{
    const Ptr<RewardEntry>& reward = RewardManager::mQuestRewards.BattleCurrencyRewardR46;
    return reward && reward->Amount > 0;
}
bool PostMatchBattleCurrency_R46::HasBoostCurrency() { return Boost() > 0; }

Ptr<PostMatchRevealCommand> PostMatchBattleCurrency_R46::Create(PostMatchController_r16& controller)
{
    const Step fill = Act(Bind(this, [panel = Ref<PostMatchController_r16>(&controller)](PostMatchBattleCurrency_R46& self) {
        self.win = panel && panel->isVictory;
        self.Populate();
        self.PopulateTitle();
    }));
    const Step count =
        Walk(Bind(this, &PostMatchBattleCurrency_R46::RunScoreProgress), Bind(this, &PostMatchBattleCurrency_R46::FinishRunScoreProgress));
    const Step raise = Together({Play(boostShow),
        Walk(Bind(this, &PostMatchBattleCurrency_R46::RunBoostCurrency), Bind(this, &PostMatchBattleCurrency_R46::FinishBoostCurrency))});
    const auto reveal = New<PostMatchRevealCommand>();
    reveal->Add(When(&PostMatchBattleCurrency_R46::HasCurrencyReward,
        InOrder({fill, Play(currencyShow), count, When(&PostMatchBattleCurrency_R46::HasBoostCurrency, raise), Wait(pauseBeforeOutro),
            Play(currencyHide)})));
    return reveal;
}

void PostMatchBattleCurrency_R46::Populate()
{
    const auto& rewards = RewardManager::mQuestRewards;
    const Ptr<RewardEntry>& reward = rewards.BattleCurrencyRewardR46;
    currencyNumberNoBoost = reward->Amount;
    currencyNumber = currencyNumberNoBoost + (rewards.BattleCurrencyRewardByEnforcer ? rewards.BattleCurrencyRewardByEnforcer->Amount : 0);
    if (reward->ItemRewarded && currencyImage)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(reward->ItemRewarded->GetItemTexturePath(), currencyImage);
    const Ptr<BattleScore> score = BattleScoreManager::Score();
    scoreNumber = score ? score->TotalPoint() : 0;
    maxScore = score ? score->maxScore : 0;
    Switch(progressSlider, maxScore > 0);
    Switch(progressVal, maxScore > 0);
    Switch(loseGO, !win);
    Switch(rewardBoostGO, HasBoostCurrency());
    Write(rewardBoostText, ZQXLocalization::Fill("!!R46_CURRENCY_BOOST", Boost() * 100));
    ShowScore(0);
    ShowCurrency(0);
}

void PostMatchBattleCurrency_R46::PopulateTitle()
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    const char* key = !book ? "" : book->isPremium ? "!!R46_POSTMATCH_PREMIUM_TITLE" : "!!R46_POSTMATCH_BASIC_TITLE";
    Write(titleVal, ZQXLocalization::Get(key));
}

void PostMatchBattleCurrency_R46::ShowScore(double part)
{
    if (progressSlider && maxScore > 0) progressSlider->SetNormalizedValue(float(part * scoreNumber / maxScore));
    Write(progressVal, Format("{0}/{1}", Grouped(ToInt(part * scoreNumber)), Grouped(maxScore)));
}
void PostMatchBattleCurrency_R46::ShowCurrency(double amount) { Write(currencyVal, Grouped(ToInt(amount))); }

void PostMatchBattleCurrency_R46::StopSound()
{
    if (FillProgressBarSound && ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->StopLoopSound(FillProgressBarSound);
}

Routine PostMatchBattleCurrency_R46::RunScoreProgress()
{
    if (FillProgressBarSound && scoreNumber > 0) ZQXSoundPlayer::Instance()->PlayLoopSound(FillProgressBarSound);
    for (double past = 0; past < sliderFillTimeSeconds; past += Clock::GameDelta()) {
        ShowScore(past / sliderFillTimeSeconds);
        ShowCurrency(currencyNumberNoBoost * past / sliderFillTimeSeconds);
        co_await NextFrame();
    }
    FinishRunScoreProgress();
}
void PostMatchBattleCurrency_R46::FinishRunScoreProgress()
{
    StopSound();
    ShowScore(1);
    ShowCurrency(win ? currencyNumberNoBoost : currencyNumber); // after a defeat nothing more is counted
}

Routine PostMatchBattleCurrency_R46::RunBoostCurrency()
{
    const int from = win ? currencyNumberNoBoost : currencyNumber;
    for (double past = 0; past < boostCurrencyTimeSeconds; past += Clock::GameDelta()) {
        ShowCurrency(from + (currencyNumber - from) * past / boostCurrencyTimeSeconds);
        co_await NextFrame();
    }
    FinishBoostCurrency();
}
void PostMatchBattleCurrency_R46::FinishBoostCurrency() { ShowCurrency(currencyNumber); }
