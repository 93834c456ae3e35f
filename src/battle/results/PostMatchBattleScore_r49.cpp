#include "battle/results/PostMatchBattleScore_r49.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreManager.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "superstars/rows/TrainerData.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PostMatchBattleScore_r49)
{
    FIELDS(battleScoreVal, battleScoreSlider, StarLayoutGO, StarPrefab, battleCurrencyNumberTxt, starGoldColor, starGlowGO, bgImage,
        winBGColor, loseBGColor)
    OPTIONAL_FIELDS(currencyBoostTxt, bestChapterScoreTxt, bestMatchScoreTxt, enforcerBonusText, highScoreTag, boostGlowVFX,
        battleCurrencyIcon, rewardBubbleShow, fillProgressAudio, mentorBonusAudio, showChipRewardAudio, doProgressTime)
}

void PostMatchBattleScore_r49::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnUpdateNewPveProgress_R46, &PostMatchBattleScore_r49::OnUpdateProgress);
}

void PostMatchBattleScore_r49::Populate(bool isWin)
{
    for (const Ref<SceneObject>& part : {highScoreTag, boostGlowVFX}) Switch(part, false);
    bgImage->SetColor(isWin ? winBGColor : loseBGColor);
    const Ptr<BattleScore> score = BattleScoreManager::Score();
    if (!score) return;

    const float highest = float(score->maxScore);
    m_ratio = highest >= 1 ? std::min(float(score->TotalPointWithoutMentorBonus()) / highest, 1.0f) : 1;
    m_boostedRatio = highest >= 1 ? std::min(float(score->TotalPoint()) / highest, 1.0f) : 1;
    battleScoreSlider->SetValue(0);
    PlaceStars();
    ShowCurrency();
    Write(battleScoreVal, ZQXLocalization::Fill("!!R46_WINNING_SCORE_LABEL", score->TotalPoint()));

    const bool hasBonus = TrainerDataManager::Instance().GetMentorBonusInBattleForStipulation() > 0;
    Write(enforcerBonusText, hasBonus ? "" : ZQXLocalization::Get("!!R49_NO_BONUS"));
    Switch(currencyBoostTxt, hasBonus);
    const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController();
    if (hasBonus && panel) Write(currencyBoostTxt, "+" + Grouped(panel->GetMentorBonusByType("score")));
    UpdateBestScore();
    StartRoutine(Play());
}

void PostMatchBattleScore_r49::PlaceStars()
{
    Empty(StarLayoutGO);
    m_stars.clear();
    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
    if (!chapter) return;
    for (const float threshold : chapter->ScoringStar) {
        const Ref<SceneObject> star = Instantiate(StarPrefab, StarLayoutGO);
        star->SetActive(true);
        RectTransform& place = star->GetRectTransform();
        place.SetAnchors({threshold, 0.5f}, {threshold, 0.5f});
        place.SetAnchoredPosition({0, 0});
        m_stars.Add({threshold, star->GetComponent<Image>()});
    }
}

// The enforcers' share is rounded up by itself.
void PostMatchBattleScore_r49::ShowCurrency()
{
    const BattleScore& score = *BattleScoreManager::Score();
    const float most = float(score.maxCurrencyWin), share = std::max(score.enforcerRewardBoostVal, 0.0f);
    Write(battleCurrencyNumberTxt, Grouped(ToInt(std::ceil(m_boostedRatio * most)) + ToInt(std::ceil(share * m_ratio * most))));
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    const Ptr<CurrencyData> currency = book ? CurrencyDataManager::Instance().GetData(book->RewardCurrency) : nullptr;
    if (currency && battleCurrencyIcon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency->IconTexture, battleCurrencyIcon);
}

void PostMatchBattleScore_r49::UpdateBestScore()
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
    const Ptr<ChapterProgress_R46> progress =
        chapter ? PVEUtils_R46::GetChapterProgressById(chapter->ChapterID, PlayerInfoScript::Player().GameDifficulty) : nullptr;
    const Ptr<QuestProgress_R46> inQuest = quest ? PVEUtils_R46::GetQuestProgressById(progress, quest->ID) : nullptr;
    Switch(bestMatchScoreTxt, bool(quest));
    // A record counts at once, before the server has told the new progress.
    const Ptr<BattleScore> score = BattleScoreManager::Score();
    const int now = score ? score->TotalPoint() : 0;
    Write(bestMatchScoreTxt, ZQXLocalization::Fill("!!R46_BEST_MATCH_SCORE", std::max(inQuest ? inQuest->Best : 0, now)));
    Write(bestChapterScoreTxt, ZQXLocalization::Fill("!!R46_BEST_CHAPTER_SCORE", progress ? progress->Best : 0));
}

// ---- The course of things

Routine PostMatchBattleScore_r49::Play()
{
    co_await Seconds(0.5);
    PlaySound(fillProgressAudio);
    co_await FillTo(m_ratio);
    if (m_boostedRatio > m_ratio) {
        Switch(boostGlowVFX, true);
        PlaySound(mentorBonusAudio);
        co_await FillTo(m_boostedRatio);
    }
    PlayTween(rewardBubbleShow);
    PlaySound(showChipRewardAudio);
    const Ptr<BattleScore> score = BattleScoreManager::Score();
    Switch(highScoreTag, score && score->lastBestScore < score->TotalPoint());
}

// Each star shines when the bar reaches it.
Routine PostMatchBattleScore_r49::FillTo(float value)
{
    co_await Tween::Number(battleScoreSlider->GetValue(), value, doProgressTime, Bind(this, [](PostMatchBattleScore_r49& self, float now) {
        if (!self.battleScoreSlider) return; // the results were left
        self.battleScoreSlider->SetValue(now);
        for (Star& star : self.m_stars) {
            if (star.threshold > now || std::exchange(star.isReached, true) || !star.mark) continue;
            star.mark->SetColor(self.starGoldColor);
            Instantiate(self.starGlowGO, &star.mark->GetObject());
            Tween::Shake(star.mark, {6, 6, 0}, 0.3f);
        }
    }));
}
