#include "pvp/PVPLeaguesInfoTileScript_R36.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusLeagueData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PVPLeaguesInfoTileScript_R36)
{
    TEMPLATE("Prefabs/Versus/League");
    FIELDS(leagueIcon, leagueName)
    OPTIONAL_FIELDS(vsBar, ColorTintList, notorietyRange, vsProgressTxt, resetTxt, dailyTxt, youImg, showDetailBtn, newcomerNote,
        EnterFromLeftTween, EnterFromRightTween, ExitLeftTween, ExitRightTween)
    BUTTONS(OnTapViewLeaguesInfo)
}

static Ptr<LKTournamentPlayerData> Standing()
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    return hub ? hub->CurrentTournamentPlayerData : nullptr;
}

void PVPLeaguesInfoTileScript_R36::SetData(bool inMainScreen, bool isPlayers)
{
    isMainScreen = inMainScreen;
    areYou = isPlayers;
}

void PVPLeaguesInfoTileScript_R36::Populate(const Ptr<VersusLeagueData>& league)
{
    const Ptr<VersusLeagueData> first = Standing() ? Standing()->versusLeague : nullptr; // of whoever joins
    leagueDataCache = league ? league : first ? first : VersusLeagueDataManager_R36::Instance().LeagueDefault();
    if (!leagueDataCache) return;
    const VersusLeagueData& row = *leagueDataCache;
    Write(leagueName, row.NameWithTier());
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(row.IconTexture, leagueIcon);
    const std::string from = Grouped(row.NotorietyMin);
    Write(notorietyRange, row.NotorietyMax < 1 ? from + "+" : from + " - " + Grouped(row.NotorietyMax));
    for (const Ref<Image>& part : ColorTintList)
        if (part) part->SetColor(row.IconColor);
    Switch(showDetailBtn, isMainScreen);
    Switch(youImg, areYou);
    DisplayPanel(bool(league));
    ShowVsCurrencyProgress();
    if (league && ShouldShowVsProgress()) CalculateRefreshTime();
}

void PVPLeaguesInfoTileScript_R36::DisplayPanel(bool isActive)
{
    const bool isLive = isActive && ShouldShowVsProgress();
    Switch(resetTxt, isLive);
    Switch(dailyTxt, isLive);
    Switch(notorietyRange, isActive); // who has not joined sees the league alone
    if (vsBar) Switch(vsBar->GetObject().GetParent(), isActive);
    Switch(newcomerNote, !isActive);
    const Ptr<LKTournamentPlayerData> standing = Standing();
    const bool isBelow = !standing || standing->earnedVersusCoins < leagueDataCache->VSCLimitPerPeriod;
    Write(dailyTxt, ZQXLocalization::Get(isBelow ? "!!R36_PVP_DAILY_LIMIT_LABEL" : "!!R36_PVP_VS_CURR_MAX_CAP"));
}

void PVPLeaguesInfoTileScript_R36::ShowVsCurrencyProgress()
{
    if (!leagueDataCache) return;
    const int limit = leagueDataCache->VSCLimitPerPeriod, earned = Standing() ? Standing()->earnedVersusCoins : 0;
    if (!ShouldShowVsProgress()) return Write(vsProgressTxt, Grouped(limit));
    if (vsBar) vsBar->SetValue(limit > 0 ? float(earned) / float(limit) : 1);
    Write(vsProgressTxt, Grouped(std::min(earned, limit)) + "/" + Grouped(limit));
}

// ---- The next period

void PVPLeaguesInfoTileScript_R36::OnEnabled()
{
    if (leagueDataCache && ShouldShowVsProgress()) CalculateRefreshTime();
}

void PVPLeaguesInfoTileScript_R36::CalculateRefreshTime()
{
    m_countdown.Stop();
    if (GetObject().IsActive() && PVPHubController::Instance()) m_countdown = StartRoutine(CountResetTime());
}

Routine PVPLeaguesInfoTileScript_R36::CountResetTime()
{
    while (const Ref<PVPHubController> hub = PVPHubController::Instance()) {
        if (!hub->CurrentTournament) co_return;
        const DateTime reset = hub->GetVSCResetTime(hub->CurrentTournament);
        if (!reset.IsSet()) co_return;
        for (DateTime now = TFUtils::ServerTimeUtc(); now < reset; now = TFUtils::ServerTimeUtc()) {
            const int64_t left = int64_t((reset - now).TotalSeconds());
            Write(resetTxt, ZQXLocalization::Fill("!!R36_PVP_RESET_IN_LABEL", PlayerInfoScript::BuildSeasonDaysString(left)));
            co_await RealSeconds(1);
        }
        if (Standing()) Standing()->ResetEarnedVSC();
        ShowVsCurrencyProgress();
        Write(dailyTxt, ZQXLocalization::Get("!!R36_PVP_DAILY_LIMIT_LABEL"));
        co_await RealSeconds(1);
    }
}

// ---- Coming and going

void PVPLeaguesInfoTileScript_R36::Show(bool fromLeft)
{
    if (!std::exchange(mIsShown, true)) PlayTween(fromLeft ? EnterFromLeftTween : EnterFromRightTween);
}

void PVPLeaguesInfoTileScript_R36::Hide(bool toLeft)
{
    if (std::exchange(mIsShown, false)) PlayTween(toLeft ? ExitLeftTween : ExitRightTween);
}

void PVPLeaguesInfoTileScript_R36::OnTapViewLeaguesInfo()
{
    if (const Ref<PVPHubController>& hub = PVPHubController::Instance()) hub->OpenPVPLeague(/*deeplink=*/false);
}
