/*
 * Decides whether a battle is played for points, keeps its tally, and builds the picture path and
 * title by which a rule is shown. BeginBattle has to run before the first scoring step, since
 * steps without a tally are dropped. The display methods are static and work from the rule alone,
 * so they need no battle.
 */
#include "battle/rules/BattleScoreManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/GemNames.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"

DESCRIBE(BattleScoreManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool BattleScoreManager::IsScoringMatch() { return Score() && Score()->isActiveScoringRule; }

void BattleScoreManager::BeginBattle()
{
    // Dropped before the checks, so that a battle without points doesn't go on with the tally of
    // the one before.
    currentBattleScore = nullptr;
    const PVEManager_R46& campaign = PlayerInfoScript::Books();
    const Ptr<Chapter_R46>& chapter = campaign.currentChapter;
    if (GameStateData::GetCurrentBattleMode() != BattleMode::Stipulation || !chapter || !chapter->ActiveScoring || !campaign.currentQuest)
        return;
    const auto progress = PVEUtils_R46::GetChapterProgressById(chapter->ChapterID, PlayerInfoScript::Player().GameDifficulty);
    currentBattleScore = New<BattleScore>(*chapter, *campaign.currentQuest, progress);
}

void BattleScoreManager::ApplyScore_R50(std::string_view step, Callback<> done)
{
    const List<std::string> fields = Split(step, ',');
    int count = 0;
    // A step such as "a ,2" scores 2 for the method "a"; further fields are ignored, and a count
    // that can't be read scores nothing.
    if (currentBattleScore && fields.size() >= 2 && TryParseNumber(fields[1], count))
        currentBattleScore->ApplyScore_R50(Trim(fields[0]), count);
    // Called even when nothing was scored, so whoever waits for the step can go on.
    if (done) done();
}

std::string BattleScoreManager::GetODLPathForRosterFilter(const BattleScoreData& rule, Ptr<Sprite>& specificSprite)
{
    // Cleared first, so that the caller doesn't keep the sprite of another rule.
    specificSprite = nullptr;
    if (rule.Rule == BattleScoreRule::None) return {};
    if (rule.GemModifierParam != GemModifier::None)
        if (const Ptr<GemModifierData> modifier = GemModifierDataManager::Instance().GetData(NameOf(rule.GemModifierParam)))
            specificSprite = ZQXResourceManager::LoadResource<Sprite>(modifier->GetTexturePath(int(PlayerType::User), /*multiplier=*/2));
    // GemDestroyed with Red gives "UI/Scoring/GemDestroyed_Red". The modifier isn't part of the
    // path; it only shows in the sprite.
    return "UI/Scoring/" + NameOf(rule.Rule) + (rule.Color() == GemType::None ? "" : "_" + NameOf(rule.Color()));
}

// Rules about gems and moves have a second text, which names the kind.
std::string BattleScoreManager::GetMethodTitle(const BattleScoreData& rule)
{
    if (rule.Rule == BattleScoreRule::None) return {};
    // A modifier goes before a colour when a rule has both.
    const std::string target = rule.GemModifierParam != GemModifier::None ? GetModGemName(rule.GemModifierParam) : GetGemName(rule.Color());
    const std::string key = "!!SCORE_RULE_" + ToUpper(NameOf(rule.Rule));
    // This relies on the order of the enum: rules about gems have to stay between these two, or
    // they lose their second text.
    const bool isAboutGems = rule.Rule >= BattleScoreRule::GemDestroyed && rule.Rule <= BattleScoreRule::ColorGemCreated;
    if (!target.empty() && (isAboutGems || rule.Rule == BattleScoreRule::UseSignatureMove))
        return ZQXLocalization::Fill(key + "_OF", target);
    // A rate of 0 is shown as 1, and one of 500 as it is.
    return Format(ZQXLocalization::Get(key), std::max(1, rule.PointConvertRate)); // not every rule tells its rate
}
