#include "factions/boss/FBScoutMissionDailyTabScript_R53.h"

#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBScoutMissionBadge_R55.h"
#include "factions/boss/ScoutMissionManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBScoutMissionDailyTabScript_R53)
{
    FIELDS(background, bigText, smallText, badge, openMark, bigBG, smallBG)
    BUTTONS(OnClick)
}

void FBScoutMissionDailyTabScript_R53::Populate(int day, ScoutMission_DayTab_State state, Callback<int> onClick)
{
    m_day = day;
    m_onClick = std::move(onClick);
    const bool isToday = state == ScoutMission_DayTab_State::TODAY;
    Write(bigText, ZQXLocalization::Fill("!!R53_SCOUTING_MISSION_DAY_TEXT", day + 1));
    Switch(smallText, state != ScoutMission_DayTab_State::FUTURE);
    Write(smallText, ZQXLocalization::Get(isToday ? "!!R53_SCOUTING_MISSION_TODAY_TEXT" : "!!R53_SCOUTING_MISSION_EXPIRED_TEXT"));
    background->SetSprite(isToday ? bigBG : smallBG);
    SetOpen(isToday);
}

void FBScoutMissionDailyTabScript_R53::SetOpen(bool isOpen) { Switch(openMark, isOpen); }

void FBScoutMissionDailyTabScript_R53::UpdateBadge(bool updateScoutBadge)
{
    const Ptr<FBScoutMissionBadge_R55>& news = BossEventManager::Instance()->scoutMissionBadge;
    Switch(badge, news && news->ShouldShowBadge(m_day));
    if (news && updateScoutBadge && ScoutMissionManager::Instance()->currentOpenMissionIndex == m_day) news->OnClickDayTab(m_day);
}
