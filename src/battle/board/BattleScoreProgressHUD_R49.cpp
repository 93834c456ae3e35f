#include "battle/board/BattleScoreProgressHUD_R49.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreManager.h"
#include "campaign/Book_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static constexpr float kStep = 0.15f; // seconds between two increases, and as long the bar takes

DESCRIBE(ProgressStarController_R49) { FIELDS(animator, starImage, starGoldSprite, starGlow) }

DESCRIBE(BattleScoreProgressHUD_R49)
{
    FIELDS(battleScoreSlider, battleScoreVal, battleScoreValAnimate, battleCurrencyNumberTxt, StarLayoutGO, StarTemplate)
    FIELDS(scoreTextAnimator, battleCurrencyIcon, progressFillImage, maxProgressProgressSprite)
    BUTTONS(OnClickInfo)
}

void ProgressStarController_R49::ActiveStar()
{
    if (starImage) starImage->SetSprite(starGoldSprite);
    if (animator) animator->Play("AN_ProgressBarStar");
    Switch(starGlow, true);
}

void BattleScoreProgressHUD_R49::Init()
{
    if (!BattleScoreManager::Score()) return; // a battle without points
    currentBattleScore = currentStarIndex = 0;
    lastSliderValue = 0;
    scoreQueue.clear();
    if (battleScoreSlider) battleScoreSlider->SetValue(0);
    for (const Ref<Text>& label : {battleScoreVal, battleScoreValAnimate, battleCurrencyNumberTxt}) Write(label, "0");

    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
    scoringStarList = chapter ? chapter->ScoringStar : List<float>();
    starScripts.clear();
    Empty(StarLayoutGO);
    constexpr float kUsualWidth = 480;
    const float width = GetObject().HasRectTransform() ? GetObject().GetRectTransform().GetSize().x : kUsualWidth;
    for (float share : scoringStarList) {
        if (!StarLayoutGO || !StarTemplate) break;
        const Ref<SceneObject> star = EngineExtensions::InstantiateAsChild(StarLayoutGO, StarTemplate);
        star->GetTransform().SetLocalPosition({width * share, 0});
        star->SetActive(true);
        starScripts.Add(star->GetComponent<ProgressStarController_R49>());
    }

    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    const Ptr<CurrencyData> currency = book ? CurrencyDataManager::Instance().GetData(book->RewardCurrency) : nullptr;
    iconTexture = currency ? currency->IconTexture : "";
    if (!iconTexture.empty() && battleCurrencyIcon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(iconTexture, battleCurrencyIcon);
}

void BattleScoreProgressHUD_R49::AddScore(int score, bool isUniversalRule) { scoreQueue.Add({score, isUniversalRule}); }

void BattleScoreProgressHUD_R49::OnFrame()
{
    scoreAnimCounter += Clock::GameDelta();
    if (scoreQueue.empty() || scoreAnimCounter <= kStep) return;
    const int added = scoreQueue.front().score;
    scoreQueue.RemoveAt(0);
    currentBattleScore += added;
    UpdateProgress(added);
    scoreAnimCounter = 0;
}

void BattleScoreProgressHUD_R49::UpdateProgress(int added)
{
    const Ptr<BattleScore> score = BattleScoreManager::Score();
    if (!score) return;
    const auto partOf = [&](int points) { return score->maxScore < 1 ? 1.0f : float(points) / float(score->maxScore); };
    const float from = lastSliderValue, to = partOf(currentBattleScore);
    if (currentStarIndex < scoringStarList.Count() && to >= scoringStarList[size_t(currentStarIndex)]) {
        // As the bar passes it.
        const float way = to - from, delay = way > 0 ? kStep * (scoringStarList[size_t(currentStarIndex)] - from) / way : 0;
        StartRoutine(ActiveScoreStar(delay, currentStarIndex++));
    }
    lastSliderValue = to;
    if (battleScoreSlider) Tween::Slide(battleScoreSlider, to, kStep);
    if (added > 0) {
        Write(battleScoreVal, Grouped(currentBattleScore));
        Write(battleScoreValAnimate, "+" + Grouped(added));
        if (scoreTextAnimator) scoreTextAnimator->Play("AN_ProgressBarScore");
    }
    const float earned = std::min(partOf(score->TotalPointWithoutMentorBonus()), 1.0f) * float(score->maxCurrencyWin);
    Write(battleCurrencyNumberTxt, Grouped(ToInt(std::ceil(earned))));
    if (to >= 1) StartRoutine(MaxOutProgressBar());
}

Routine BattleScoreProgressHUD_R49::ActiveScoreStar(float delay, int star)
{
    if (delay > 0) co_await Seconds(delay);
    if (star < starScripts.Count() && starScripts[size_t(star)]) starScripts[size_t(star)]->ActiveStar();
}

Routine BattleScoreProgressHUD_R49::MaxOutProgressBar()
{
    co_await Seconds(kStep);
    if (progressFillImage) progressFillImage->SetSprite(maxProgressProgressSprite);
}

void BattleScoreProgressHUD_R49::OnClickInfo()
{
    const Ptr<BattleScore> score = BattleScoreManager::Score();
    const Ref<UIToolTipController> tooltip = UIToolTipController::Instance();
    if (!score || scoringStarList.empty() || !tooltip) return;
    List<int> points;
    for (float share : scoringStarList) points.Add(ToInt(std::ceil(share * float(score->maxScore))));
    UIToolTipController::Config config{.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 0, .fixedHeight = 0};
    tooltip->ShowScoreProgressInfo(&GetObject(), config, points, score->maxCurrencyWin, iconTexture, false);
}
