#include "factions/boss/ViewParticipantPopupController_R53.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/FBScoutMissionProgressbarScript_R53.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/boss/ScoutMissionManager.h"
#include "factions/FactionEvents.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(ViewParticipantPopupController_R53)
{
    TEMPLATE("Prefabs/frontend_view_participant_popup");
    FIELDS(scoutMissionProgressbar, ranking, orderMenu, orderText, orderArrow, loadingNote)
    BUTTONS(OnClickSelectContributionOpen)
}
DESCRIBE(ViewParticipantPlayerTile_R53)
{
    FIELDS(roleText, talentText, roleImage, superstarFrame, superstarImage, talentSection, leaderColor, memberColor)
}

void ViewParticipantPopupController_R53::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnGetParticipantData, &ViewParticipantPopupController_R53::Populate);
}
Routine ViewParticipantPopupController_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    mSelectContribution = ContributionType::Most;
    scoutMissionProgressbar->Populate(ScoutMissionManager::Instance()->GetCurrentOpenMission(), ScoutMission_ScreenType::VIEW_PARTICIPANT);
    ranking->ShowPlaces(List<ViewParticipantPlayerRowData_R53>(), &ViewParticipantPlayerTile_R53::Show);
    ranking->HideOwnPlace();
    Switch(ranking->emptyNote, false);
    Switch(loadingNote, true);
    ScoutMissionManager::Instance()->GetParticipant();
    co_await UIScreen::PushRoutine(info);
}

static std::string GetSelectContributionTypeName(int order)
{
    return ZQXLocalization::Get(order == int(ContributionType::Most) ? "!!MOST_CONTRIBUTION" : "!!LEAST_CONTRIBUTION");
}

void ViewParticipantPopupController_R53::Populate()
{
    Switch(loadingNote, false);
    scoutMissionProgressbar->Populate(ScoutMissionManager::Instance()->GetCurrentOpenMission(), ScoutMission_ScreenType::VIEW_PARTICIPANT);
    orderMenu->Fill({{0, GetSelectContributionTypeName(0)}, {1, GetSelectContributionTypeName(1)}}, int(mSelectContribution),
        Bind(this, &ViewParticipantPopupController_R53::OnClickSelectContributionType));
    PopulateAllMembersSection();
}

// Ranks count from the most talent, whichever way the list is turned.
void ViewParticipantPopupController_R53::PopulateAllMembersSection()
{
    const int order = int(mSelectContribution);
    Write(orderText, GetSelectContributionTypeName(order));
    orderArrow->SetLocalEulerAngles({0, 0, order == int(ContributionType::Least) ? 180.0f : 0.0f});

    const Ptr<ScoutMissionInfo> mission = ScoutMissionManager::Instance()->GetCurrentOpenMission();
    List<ScoutMemberInfo> members = mission ? mission->Members.value_or(List<ScoutMemberInfo>()) : List<ScoutMemberInfo>();
    StableSort(members, [](const ScoutMemberInfo& a, const ScoutMemberInfo& b) { return a.talent > b.talent; });
    List<ViewParticipantPlayerRowData_R53> rows;
    ranking->HideOwnPlace();
    for (const ScoutMemberInfo& member : members) {
        const AllianceUserData& user = *member.factionUserData;
        rows.Add({user.Id, user.Name, user.GetRoleName(), user.Role == AllianceManager::ROLE_RECRUIT, rows.Count() + 1, member.talent,
            member.assignedWrestler});
        if (user.Id == PlayerInfoScript::Player().ID)
            ranking->ShowOwnPlace<ViewParticipantPlayerTile_R53>([&](ViewParticipantPlayerTile_R53& tile) { tile.Show(rows.back()); });
    }
    if (mSelectContribution == ContributionType::Least) std::ranges::reverse(rows);
    ranking->ShowPlaces(rows, &ViewParticipantPlayerTile_R53::Show);
}

void ViewParticipantPopupController_R53::OnClickSelectContributionOpen() { orderMenu->Toggle(); }
void ViewParticipantPopupController_R53::OnClickSelectContributionType(int order)
{
    mSelectContribution = order == 0 ? ContributionType::Most : ContributionType::Least;
    PopulateAllMembersSection();
}

void ViewParticipantPlayerTile_R53::Show(const ViewParticipantPlayerRowData_R53& row)
{
    Write(rankText, Grouped(row.playerRank));
    ShowMedal(row.playerRank);
    ShowName(userNameText, row.playerName);
    Write(roleText, row.playerRole);
    roleImage->SetColor(row.isRecruit ? memberColor : leaderColor);

    const Ptr<WrestlerItem>& superstar = row.assignedWrestler;
    Switch(superstarFrame, bool(superstar));
    Switch(superstarImage, bool(superstar));
    Switch(talentSection, bool(superstar));
    if (!superstar) return;
    Write(talentText, ZQXLocalization::GetFormattedNumber(row.talent));
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (!sprites) return;
    superstarFrame->SetSprite(sprites->GetWrestlerTileFrameSprite(superstar->Form->Tier()));
    if (const Ptr<Sprite> shared = sprites->GetWrestlerPortrait(*superstar)) superstarImage->SetSprite(shared);
    else SharedSpritesHolder::StartLoadODL(superstarImage, superstar->PortraitTextureODL());
}
