#include "battle/board/BattleScoreProgressHUD_R49.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreManager.h"
#include "campaign/Book_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/EngineExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Numbers.h"
#include "engine/render/Particles.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"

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
    if (starGlow) starGlow->Play();
}

static Ptr<BattleScore> Score() { return BattleScoreManager::HasInstance() ? BattleScoreManager::Instance()->currentBattleScore : nullptr; }

void BattleScoreProgressHUD_R49::Init()
{
    if (!Score()) return; // a battle without points
    m_score = m_nextStar = 0;
    m_shown = 0;
    m_waiting.clear();
    if (battleScoreSlider) battleScoreSlider->SetValue(0);
    for (const Ref<Text>& label : {battleScoreVal, battleScoreValAnimate, battleCurrencyNumberTxt}) Write(label, "0");

    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
    m_shares = chapter ? chapter->ScoringStar : List<float>();
    m_stars.clear();
    Empty(StarLayoutGO);
    constexpr float kUsualWidth = 480;
    const float width = GetObject().HasRectTransform() ? GetObject().GetRectTransform().GetSize().x : kUsualWidth;
    for (float share : m_shares) {
        if (!StarLayoutGO || !StarTemplate) break;
        const Ref<SceneObject> star = EngineExtensions::InstantiateAsChild(StarLayoutGO, StarTemplate);
        star->GetTransform().SetLocalPosition({width * share, 0});
        star->SetActive(true);
        m_stars.Add(star->GetComponent<ProgressStarController_R49>());
    }

    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    const Ptr<CurrencyData> currency = book ? CurrencyDataManager::Instance().GetData(book->RewardCurrency) : nullptr;
    m_icon = currency ? currency->IconTexture : "";
    if (!m_icon.empty() && battleCurrencyIcon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(m_icon, battleCurrencyIcon);
}

void BattleScoreProgressHUD_R49::AddScore(int score, bool) { m_waiting.Add(score); }

void BattleScoreProgressHUD_R49::OnFrame()
{
    m_sinceLast += Clock::GameDelta();
    if (m_waiting.empty() || m_sinceLast <= kStep) return;
    const int added = m_waiting.front();
    m_waiting.RemoveAt(0);
    m_score += added;
    UpdateProgress(added);
    m_sinceLast = 0;
}

void BattleScoreProgressHUD_R49::UpdateProgress(int added)
{
    const Ptr<BattleScore> score = Score();
    if (!score) return;
    const auto partOf = [&](int points) { return score->maxScore < 1 ? 1.0f : float(points) / float(score->maxScore); };
    const float from = m_shown, to = partOf(m_score);
    if (m_nextStar < m_shares.Count() && to >= m_shares[size_t(m_nextStar)]) {
        // As the bar passes it.
        const float way = to - from, delay = way > 0 ? kStep * (m_shares[size_t(m_nextStar)] - from) / way : 0;
        StartRoutine(LightStar(delay, m_nextStar++));
    }
    m_shown = to;
    if (battleScoreSlider) Tween::Slide(battleScoreSlider, to, kStep);
    if (added > 0) {
        Write(battleScoreVal, std::to_string(m_score));
        Write(battleScoreValAnimate, "+" + std::to_string(added));
        if (scoreTextAnimator) scoreTextAnimator->Play("AN_ProgressBarScore");
    }
    const float earned = std::min(partOf(score->TotalPointWithoutMentorBonus()), 1.0f) * float(score->maxCurrencyWin);
    Write(battleCurrencyNumberTxt, std::to_string(ToInt(std::ceil(earned))));
    if (to >= 1) StartRoutine(ShowFull());
}

Routine BattleScoreProgressHUD_R49::LightStar(float delay, int star)
{
    if (delay > 0) co_await Seconds(delay);
    if (star < m_stars.Count() && m_stars[size_t(star)]) m_stars[size_t(star)]->ActiveStar();
}

Routine BattleScoreProgressHUD_R49::ShowFull()
{
    co_await Seconds(kStep);
    if (progressFillImage) progressFillImage->SetSprite(maxProgressProgressSprite);
}

void BattleScoreProgressHUD_R49::OnClickInfo()
{
    const Ptr<BattleScore> score = Score();
    const Ref<UIToolTipController> tooltip = UIToolTipController::Instance();
    if (!score || m_shares.empty() || !tooltip) return;
    List<int> points;
    for (float share : m_shares) points.Add(ToInt(std::ceil(share * float(score->maxScore))));
    UIToolTipController::Config config{.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 0, .fixedHeight = 0};
    tooltip->ShowScoreProgressInfo(&GetObject(), config, points, score->maxCurrencyWin, m_icon, false);
}
