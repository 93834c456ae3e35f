#include "events/league/LeagueTileUI_r42.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "events/league/LeagueTabController_r42.h"
#include "events/league/PlayerLeagueData.h"
#include "items/RewardEntry.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

DESCRIBE(LeagueTileUI_r42)
{
    FIELDS(leagueNameText, progressText, completeText, centerGroup, glowCentered, contentGroup, completedTick)
    OPTIONAL_FIELDS(levelText, vfxSpark, leagueIcon, leagueIconSprite)
    BUTTONS(OnSelectLeagueTile)
}

void LeagueTileUI_r42::Populate(const Ptr<LeagueTileData_r42>& row, const Ref<LeagueTabController_r42>& page)
{
    leagueTab = page;
    leagueTileData = row;
    const int level = row->leagueData->Level;
    Write(leagueNameText, ZQXLocalization::Fill("!!R42_RANK", level));
    Write(levelText, Grouped(level));
    const size_t look = level < MiscParams::Instance().LeagueTransitionLevel ? 0 : 1;
    if (leagueIcon && look < leagueIconSprite.size()) leagueIcon->SetSprite(leagueIconSprite[look]);
    Switch(completedTick, level < row->currentLeagueLevel);
    SetRewards(row->leagueData->GetLeagueRewardEntries());
    UpdateProgressText();
}

void LeagueTileUI_r42::UpdateProgressText()
{
    const LeagueTileData_r42& row = *leagueTileData;
    const int level = row.leagueData->Level;
    const bool isPresent = level == row.currentLeagueLevel;
    Switch(progressText, isPresent);
    Switch(completeText, !isPresent && (level < row.currentLeagueLevel || level > 1));
    Switch(vfxSpark, false);
    if (!isPresent) {
        Write(completeText, level < row.currentLeagueLevel ? ZQXLocalization::Get("!!R42_COMPLETED")
                                                           : ZQXLocalization::Fill("!!R42_ACHIEVE_RANK", level - 1));
        return;
    }
    Write(progressText, Grouped(row.completedObjectiveCount) + "/" + Grouped(row.totalObjectiveCount));
    if (!row.IsChangedCount()) return;
    Switch(vfxSpark, true); // it goes out by itself
    PlaySound("Sounds/Star");
}

void LeagueTileUI_r42::OnUpdateSelectState(int selectedLevel)
{
    constexpr float kAside = 0.7f;
    isCentered = selectedLevel == leagueTileData->leagueData->Level;
    Switch(centerGroup, isCentered);
    Switch(glowCentered, isCentered);
    const float scale = isCentered ? 1 : kAside;
    contentGroup->SetLocalScale({scale, scale, scale});
    if (isCentered) StartRewardScroll();
    else StopRewardScroll();
}

void LeagueTileUI_r42::OnSelectLeagueTile()
{
    if (!isCentered) return leagueTab->CenterLeagueTile(this);
    UIManager::Instance()->QueuePush("frontEnd_league_info_popup", New<ScreenInfo>(ScreenInfo{{"LeagueData", leagueTileData->leagueData}}));
}
