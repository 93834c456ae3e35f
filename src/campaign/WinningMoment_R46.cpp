#include "campaign/WinningMoment_R46.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"

DESCRIBE(WinningMoment_R46)
{
    TEMPLATE("Prefabs/frontEnd_winning_moment");
    FIELDS(rankLabel, scoreLabel, chapterNameLabel, imageBanner)
    BUTTONS(CloseThisPopup)
}

void WinningMoment_R46::Setup()
{
    chapterDataR46 = PlayerInfoScript::Books().currentChapter;
    Switch(rankLabel, false);
    Switch(scoreLabel, false);
    const Ptr<ChapterData> row = chapterDataR46 ? ChapterDataManager::Instance().GetData(chapterDataR46->ChapterID) : nullptr;
    if (!row) return;
    Write(chapterNameLabel, ZQXLocalization::Get(row->Name()));
    const Ptr<Book_R46> book = chapterDataR46->Book();
    const std::string banner = book && book->IsWebGrandTour ? GENERIC_GRANDTOUR_WIN_BANNER_ODL_PATH : row->BookTexture();
    if (imageBanner) ZQXResourceManager::LoadOnDemandLooseTextureToImage(banner, imageBanner);
}

Routine WinningMoment_R46::PushRoutine(Ptr<ScreenInfo> info)
{
    if (chapterDataR46 && !chapterDataR46->LeaderboardID.empty()) PopulateRank();
    return UIScreen::PushRoutine(std::move(info));
}

void WinningMoment_R46::PopulateRank()
{
    const Value* player = chapterDataR46->LeaderboardData.IsMap() ? chapterDataR46->LeaderboardData.Find("current_player_data") : nullptr;
    const int rank = player ? TFUtils::LoadInt(*player, "rank", -1) : -1, score = player ? TFUtils::LoadInt(*player, "score", -1) : -1;
    Switch(rankLabel, rank > 0);
    Switch(scoreLabel, score >= 0);
    Write(rankLabel, ZQXLocalization::Fill("!!R34_RBE_REWARDS_RANK1", rank));
    Write(scoreLabel, ZQXLocalization::Fill("!!R46_WINNING_SCORE_LABEL", score));
}

void WinningMoment_R46::CloseThisPopup()
{
    closeScreenCallback = Bind(this, &WinningMoment_R46::CloseCallback);
    CloseScreen();
}

void WinningMoment_R46::ToggleDisableCompleteBossPopup(bool on)
{
    if (on) Preferences::SetInt(DISABLE_COMPLETE_BOSS_POPUP_KEY, 1);
}

void WinningMoment_R46::CloseCallback()
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (!quest || !quest->QuestBoss() || Preferences::Has(DISABLE_COMPLETE_BOSS_POPUP_KEY)) return;
    SimplePopupController::Instance()->ShowWarning(ZQXLocalization::Get("!!R46_COMPLETE_BOSS_TITLE"),
        ZQXLocalization::Get("!!R46_COMPLETE_BOSS_DESC"), nullptr, nullptr, &WinningMoment_R46::ToggleDisableCompleteBossPopup, "", "",
        /*onlyShowOKButton=*/true);
}
