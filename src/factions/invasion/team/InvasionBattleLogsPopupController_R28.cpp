#include "factions/invasion/team/InvasionBattleLogsPopupController_R28.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionBattleLog_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapLayoutData_R28.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/InvasionTeam_r28.h"
#include "factions/invasion/InvasionTeamData_R28.h"
#include "factions/invasion/map/InvasionMapUIStatisticController_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "net/RequestBuilder.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using LogsPopup = InvasionBattleLogsPopupController_R28;

DESCRIBE(InvasionBattleLogsPopupController_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_battlelogs_popup_r28");
    FIELDS(tabManager, logsScroller, factionStatistic, txtNoResult, txtFilterButton, filters)
    FIELDS(FilterRefresh_Show, FilterRefresh_Hide)
    BUTTONS(OnClickFilterOpen)
}

static Ref<FactionInvasionTeamManager_R28> KnownTeams() { return FactionInvasionTeamManager_R28::Instance(); }

// ---- The stack

static std::string NameOfFilter(LogsPopup::FilterType filter)
{
    using enum LogsPopup::FilterType;
    return ZQXLocalization::Get(filter == Offend   ? "!!INVASION_FILTER_OFFEND"
                                : filter == Defend ? "!!INVASION_FILTER_DEFEND"
                                                   : "!!INVASION_FILTER_ALL");
}

void LogsPopup::Setup() { tabManager->onDynamicTabsGenerated += Bind(this, &LogsPopup::PopulateTabHeader); }

// A team that has members, and for which the faction is large enough.
static bool IsTabOpen(int tab)
{
    const Ptr<InvasionTeam_r28> team = KnownTeams()->InvasionTeamList[size_t(tab)];
    if (tab == int(InvasionTeamTab::Search)) return bool(team);
    return tab < KnownTeams()->UnlockedTeamAmount() && team && !team->Members.empty();
}

Routine LogsPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    mSelectedTab = std::clamp(info ? info->TryGet<int>("tab") : 0, 0, int(InvasionTeamTab::Search));
    tabManager->SetDefaultOnTab(mSelectedTab);
    mCurrentTeamId = FactionInvasionManager_R28::TeamId();
    mBattleLogTiles.clear();
    List<DropDownMenu::Choice> choices;
    for (const FilterType filter : All<FilterType>()) choices.Add({int(filter), NameOfFilter(filter)});
    filters->Fill(choices, int(mFilterType), Bind(this, &LogsPopup::OnClickFilterType));
    RefreshList();
    return UIScreen::PushRoutine(info);
}

void LogsPopup::OnEnabled()
{
    Follow(this, tabManager->OnTabSwitched, &LogsPopup::OnTabChanged);
    Follow(this, ICMultiplayerEvent::onGetBattleLogsSuccess, &LogsPopup::GetBattleLogSuccess);
}

void LogsPopup::PopulateTabHeader()
{
    for (int tab = 0; tab < int(InvasionTeamTab::Count); ++tab) tabManager->UpdateInvasionBattleLogTabs(tab, !IsTabOpen(tab));
}

void LogsPopup::OnTabChanged(int tab)
{
    if (tab < 0 || !KnownTeams()) return;
    mSelectedTab = tab;
    if (const Ptr<InvasionTeam_r28> team = KnownTeams()->InvasionTeamList[size_t(tab)]) mCurrentTeamId = team->Id;
    if (!mCurrentTeamId.empty()) Multiplayer::ExecuteWithBlocking(Multiplayer::GetInvasionBattleLogs(mCurrentTeamId));
}

// ---- The battles

void LogsPopup::GetBattleLogSuccess(const Value& payload)
{
    if (!payload.IsMap()) return;
    const auto records = [&](const char* key) {
        const Value* found = payload.Find(key);
        return found && found->IsList() ? found->List() : ValueList();
    };
    List<Ptr<InvasionTeamData_R28>> teams;
    for (const Value& team : records("teams_info")) Guarded("a team of an invasion", [&] { teams.Add(New<InvasionTeamData_R28>(team)); });
    factionStatistic->Populate(InvasionTeamDataManager_R28::SortTeamByPosition(teams));

    mBattleLogTiles.clear();
    for (const Value& record : records("battle_logs"))
        Guarded("a battle of an invasion", [&] {
            const auto log = New<InvasionBattleLog_R28>(record);
            const bool isAttack = InvasionBattleLog_R28::CheckAllianceTeamIsAttacker(*log, mSelectedTab);
            const std::string& foes = (isAttack ? log->defender : log->attacker).teamId;
            const Ptr<InvasionTeamData_R28> team = teams.Find([&](const auto& one) { return one->TeamId == foes; });
            constexpr int kNobodys = 4;
            mBattleLogTiles.Add(New<BattleLogTile>(
                log, isAttack, SharedSpritesHolder_R28::GetInvasionCircleCityColor(team ? team->team_position_rotate : kNobodys)));
        });
    RefreshList();
}

void LogsPopup::RefreshList()
{
    txtFilterButton->SetText(NameOfFilter(mFilterType));
    List<Ptr<BattleLogTile>> rows = mBattleLogTiles;
    if (mFilterType != FilterType::All)
        rows.RemoveIf([](const Ptr<BattleLogTile>& row) { return row->isAttack != (mFilterType == FilterType::Offend); });
    Switch(txtNoResult, rows.empty());
    logsScroller->SetData(rows);
    logsScroller->Reset();
}

void LogsPopup::OnClickFilterOpen() { filters->Toggle(); }

void LogsPopup::OnClickFilterType(int filter)
{
    mFilterType = FilterType(filter);
    PlayTween(FilterRefresh_Hide, Bind(this, &LogsPopup::UpdateDataAfterFilterBy));
}
void LogsPopup::UpdateDataAfterFilterBy()
{
    RefreshList();
    PlayTween(FilterRefresh_Show);
}

// ---- A battle

DESCRIBE(InvasionBattleLogWrestlerTileController_R28)
{
    TEMPLATE("Prefabs/Invasion/LogPortrait");
    FIELDS(imgWrestler, imgFrameRarity, imgFrameSpecial, defaultWrestlerIcon)
}

void InvasionBattleLogWrestlerTileController_R28::Populate(const Ptr<WrestlerData>& superstar)
{
    const Ptr<Sprite> portrait = superstar ? SharedSpritesHolder::Instance()->GetWrestlerPortrait(*superstar) : defaultWrestlerIcon;
    imgWrestler->SetSprite(portrait);
    if (!portrait && superstar) ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar->PortraitTextureODL(), imgWrestler);
    Switch(imgFrameSpecial, superstar && superstar->isJQVS());
    Switch(imgFrameRarity, superstar && !superstar->isJQVS());
}

DESCRIBE(InvasionBattleLogTileController_R28)
{
    FIELDS(txtCityName, txtTimeStamp, txtBattleLogType, txtLeftPlayerName, txtLeftTotalTalent, txtRightPlayerName, txtRightTotalTalent)
    FIELDS(bgOpponent, leftWrestlerIcons, rightWrestlerIcons, txtWon, txtLost)
}

void InvasionBattleLogTileController_R28::Fill(const InvasionBattleLogElement_R28& side, const Ref<Text>& name, const Ref<Text>& talent,
    const List<Ref<InvasionBattleLogWrestlerTileController_R28>>& portraits)
{
    name->SetText(side.IsYou() ? ZQXLocalization::Get("!!YOU") : Text::Literal(side.userName));
    int sum = 0;
    for (size_t i = 0; i < portraits.size(); ++i) {
        const Value* record = side.wrestlers.IsList() && i < side.wrestlers.size() ? &side.wrestlers.List()[i] : nullptr;
        const std::string id = record && record->IsMap() ? TFUtils::LoadString(*record, "ss_id", "") : "";
        Switch(portraits[i], !id.empty());
        if (id.empty()) continue;
        portraits[i]->Populate(WrestlerDataManager::Instance().GetData(id)); // the tables may not know him any more
        sum += TFUtils::LoadInt(*record, "talent", 0);
    }
    talent->SetText(ZQXLocalization::GetFormattedNumber(sum));
}

void InvasionBattleLogTileController_R28::SetData(const Ptr<ScrollerDataBase>& row)
{
    ScrollerTileCellView::SetData(row);
    const Ptr<BattleLogTile> tile = As<BattleLogTile>(row);
    if (!tile) return;
    const InvasionBattleLog_R28& log = *tile->logData;
    const Ptr<InvasionMapLayoutData_R28> city = InvasionMapLayoutDataManager_R28::Instance().GetData(log.OriginElementID());
    const int64_t age = std::max<int64_t>(0, TFUtils::ServerTimeUtc().ToUnix() - int64_t(log.timeStamp));
    txtCityName->SetText(city ? ZQXLocalization::Get(city->CityName) : "");
    txtTimeStamp->SetText(ZQXLocalization::Fill("!!TIME_AGO", FactionR23Util::BuildSeasonDaysString(uint32_t(age))));
    txtBattleLogType->SetText(ZQXLocalization::Get(tile->isAttack ? "!!INVASION_FILTER_OFFEND" : "!!INVASION_FILTER_DEFEND"));
    bgOpponent->SetColor(tile->foesColor);
    Fill(tile->isAttack ? log.attacker : log.defender, txtLeftPlayerName, txtLeftTotalTalent, leftWrestlerIcons);
    Fill(tile->isAttack ? log.defender : log.attacker, txtRightPlayerName, txtRightTotalTalent, rightWrestlerIcons);
    Switch(txtWon, log.isWonByAttacker == tile->isAttack);
    Switch(txtLost, log.isWonByAttacker != tile->isAttack);
}
