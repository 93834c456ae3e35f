#include "superstars/roster/RosterInventoryController.h"

#include "battle/rules/EnforcerSlot.h"
#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/lists/MultiViewScrollerController.h"

DESCRIBE(RosterInventoryController) {}

void RosterInventoryController::Setup() { NOT_BUILT(); }
Routine RosterInventoryController::PushRoutine(Ptr<ScreenInfo> info)
{
    NOT_BUILT();
    co_await UIScreen::PushRoutine(info);
}
Routine RosterInventoryController::PopRoutine() { co_await UIScreen::PopRoutine(); }
void RosterInventoryController::PostTween() {}
void RosterInventoryController::OnFocus() { UIScreen::OnFocus(); }
void RosterInventoryController::OnFocus(const std::string&) {}
void RosterInventoryController::OnLostFocus() { UIScreen::OnLostFocus(); }
bool RosterInventoryController::RunOutroWithCallback(Callback<> done) { return UIScreen::RunOutroWithCallback(done); }
bool RosterInventoryController::RunIntroWithCallback(Callback<> done) { return UIScreen::RunIntroWithCallback(done); }
void RosterInventoryController::OnCreated() { UIScreen::OnCreated(); }
void RosterInventoryController::OnEnabled() {}
void RosterInventoryController::OnDisabled() {}
void RosterInventoryController::OnDestroyed() {}

void RosterInventoryController::Populate() { NOT_BUILT(); }
void RosterInventoryController::RefreshRoster() { NOT_BUILT(); }
void RosterInventoryController::CheckForEvoAndRefresh() { NOT_BUILT(); }
Callback<RosterInventoryController::Tile> RosterInventoryController::GetOnClickCallBack()
{
    NOT_BUILT();
    return {};
}
int RosterInventoryController::missionSlotAmout() const
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::LoadSettinsgFilterText() { NOT_BUILT(); }
void RosterInventoryController::ShowJoinConfirmAgainCallback(bool isSilenced) { NOT_BUILT(); }
void RosterInventoryController::OnClickBack() { NOT_BUILT(); }
void RosterInventoryController::OnBack() { NOT_BUILT(); }
bool RosterInventoryController::GetWrestlerLockState(const Ptr<WrestlerItem>& wrestler) const
{
    NOT_BUILT();
    return {};
}
bool RosterInventoryController::IsSelectWrestlerForFightCard() const
{
    NOT_BUILT();
    return {};
}
bool RosterInventoryController::SubscriptionVerification(const Ptr<WrestlerData>& wrestler) const
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::SkipInvasionUsedWrestlers() { NOT_BUILT(); }
void RosterInventoryController::PopulateInvasionUsedWrestlers(Tile tile, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
Map<std::string, std::string> RosterInventoryController::GetAvailableWrestlerListInLoot()
{
    NOT_BUILT();
    return {};
}
Map<std::string, std::string> RosterInventoryController::GetAvailableWrestlerListInLoot_R56(const Ptr<WrestlerItem>& wrestler)
{
    NOT_BUILT();
    return {};
}
std::string RosterInventoryController::GetLootIDForGetInLoot(std::string_view groupID, const Map<std::string, std::string>& loot)
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::CheckRecruitByShard(Superstars& list) { NOT_BUILT(); }
void RosterInventoryController::RefreshRoster_R15() { NOT_BUILT(); }
void RosterInventoryController::PopulateWrestlerList(bool showOnlyOwned) { NOT_BUILT(); }
RosterInventoryController::Superstars RosterInventoryController::GetFinalList(Superstars& list, const WrestlerComparer& comparer)
{
    NOT_BUILT();
    return {};
}
RosterInventoryController::Superstars RosterInventoryController::GetUpgradeReadySSList(const WrestlerComparer& comparer)
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::AddSectionTile(
    const std::string& title, int count, RosterSectionType section, std::string_view linkBase, const Ptr<EraAndStableData>& category)
{
    NOT_BUILT();
}
void RosterInventoryController::AddRowTileOwnedSS(
    const Superstars& list, const Ptr<EraAndStableData>& category, std::string_view description)
{
    NOT_BUILT();
}
void RosterInventoryController::AddRowTile(const Superstars& list, const TilePopulateDelegate& populate) { NOT_BUILT(); }
void RosterInventoryController::AddLinkGroupCategory(
    std::string_view baseGroup, SSLinkCategory category, Superstars& used, const WrestlerComparer& comparer)
{
    NOT_BUILT();
}
void RosterInventoryController::JumToSection(RosterSectionType section) { NOT_BUILT(); }
float RosterInventoryController::GetInventoryHeight() const
{
    NOT_BUILT();
    return {};
}
RosterInventoryController::Superstars RosterInventoryController::GetWrestlerList(const Ptr<WrestlerItem>& current) const
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> RosterInventoryController::GetScrollerRoot() const
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::PopulateWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
void RosterInventoryController::PopulateNewWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
void RosterInventoryController::PopulateSecretWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
void RosterInventoryController::PopulateLocWrestlerTileR23(Tile tile, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
void RosterInventoryController::PopulateGreyedoutWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
void RosterInventoryController::PopulateLootJumpWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
void RosterInventoryController::PopulateGoToManageWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler) { NOT_BUILT(); }
void RosterInventoryController::OnClickSortOpen() { NOT_BUILT(); }
void RosterInventoryController::OnClickSortType(int index) { NOT_BUILT(); }
void RosterInventoryController::OnClickSortButton() { NOT_BUILT(); }
void RosterInventoryController::OnClickSortReverseButton() { NOT_BUILT(); }
void RosterInventoryController::OnClickSelectGenderOpen() { NOT_BUILT(); }
void RosterInventoryController::OnClickSelectGenderType(int index) { NOT_BUILT(); }
void RosterInventoryController::OnClickSwitchGenderType() { NOT_BUILT(); }
void RosterInventoryController::OnClickGroupButton(int tabMode) { NOT_BUILT(); }
void RosterInventoryController::SortRefreshRoster() { NOT_BUILT(); }
SortTypeEnum RosterInventoryController::GetPrimarySort() const
{
    NOT_BUILT();
    return {};
}
std::string RosterInventoryController::GetSortTypeName(int sortType)
{
    NOT_BUILT();
    return {};
}
std::string RosterInventoryController::GetSelectGenderTypeName(int genderType)
{
    NOT_BUILT();
    return {};
}
RosterInventoryController::Superstars RosterInventoryController::FilterListByGender(const Superstars& list, GenderType gender)
{
    NOT_BUILT();
    return {};
}
bool RosterInventoryController::IsRosterFilterR46Available() const
{
    NOT_BUILT();
    return {};
}
bool RosterInventoryController::IsRosterFilterR46Active() const
{
    NOT_BUILT();
    return {};
}
bool RosterInventoryController::HasBossAttributeFilterActive() const
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::OnClickSuperstarsTab() { NOT_BUILT(); }
void RosterInventoryController::OnClickTitlesTab() { NOT_BUILT(); }
void RosterInventoryController::OnClickMomentPosterTab() { NOT_BUILT(); }
void RosterInventoryController::DeepLinkClickMomentTab() { NOT_BUILT(); }
void RosterInventoryController::CheckAndDisplayDynamicTab() { NOT_BUILT(); }
void RosterInventoryController::UpdateTitleTabBadge() { NOT_BUILT(); }
void RosterInventoryController::SetActiveBadge(bool active) { NOT_BUILT(); }
void RosterInventoryController::CheckR24Tutorial() { NOT_BUILT(); }
bool RosterInventoryController::StartFlagTutorial()
{
    NOT_BUILT();
    return {};
}
bool RosterInventoryController::ShowTitleTabIntroTutorial()
{
    NOT_BUILT();
    return {};
}
Ref<RectTransform> RosterInventoryController::GetScrollerRectTransform() const
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> RosterInventoryController::GetWrestlerCell(std::string_view wrestlerID) const
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> RosterInventoryController::GetButtonSelectGender() const
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::SetActiveScroll(bool active) { NOT_BUILT(); }
void RosterInventoryController::ScrollToPos(float position) { NOT_BUILT(); }
void RosterInventoryController::OnPortraitClicked(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnWrestlerSelected(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnDefenseWrestlerSelected(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnOffenseWrestlerSelected(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnInvasionDefenseWrestlerSelected(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnSecretWrestlerSelected(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnNeedMoreTrainerPortraitClicked(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::RaiseWarningPopup(Tile tile, Callback<> retry) { NOT_BUILT(); }
int RosterInventoryController::GetFocusedSlot() const
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::SetFocusedSlot(int slot) { NOT_BUILT(); }
bool RosterInventoryController::CanShowFlagButton() const
{
    NOT_BUILT();
    return {};
}
void RosterInventoryController::ShowMessageToast(const std::string& text) { NOT_BUILT(); }
void RosterInventoryController::RefreshPreMatchTile() { NOT_BUILT(); }
void RosterInventoryController::UpdatePreMatchWrestlerList() { NOT_BUILT(); }
void RosterInventoryController::UpdatePreMatchButtons() { NOT_BUILT(); }
void RosterInventoryController::UpdateTotalTalent() { NOT_BUILT(); }
void RosterInventoryController::UpdateSSRequirement() { NOT_BUILT(); }
void RosterInventoryController::UpdateTeamMemberPortrait() { NOT_BUILT(); }
void RosterInventoryController::SwapSSOrder() { NOT_BUILT(); }
void RosterInventoryController::OnClickSwap() { NOT_BUILT(); }
void RosterInventoryController::OnClickSlotPortrait(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnTapTotalTalent() { NOT_BUILT(); }
void RosterInventoryController::OnClickFlag() { NOT_BUILT(); }
void RosterInventoryController::OnClickRPS() { NOT_BUILT(); }
void RosterInventoryController::OnClickHealthPack() { NOT_BUILT(); }
void RosterInventoryController::OnMoveClicked() { NOT_BUILT(); }
void RosterInventoryController::RecruitWrestler(const Ptr<WrestlerData>& wrestler) { NOT_BUILT(); }
void RosterInventoryController::SetNewSSAfterFuseUp(const Ptr<WrestlerItem>& fused) { NOT_BUILT(); }
void RosterInventoryController::OnNewSSPortraitClicked(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnLootJumpPortraitClicked(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnGreyedOutPortraitClicked(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::ShowNewWrestlerPopup() { NOT_BUILT(); }
void RosterInventoryController::OnShowManageScreen() { NOT_BUILT(); }
void RosterInventoryController::RefreshFactionMission() { NOT_BUILT(); }
void RosterInventoryController::UpdateFactionMission() { NOT_BUILT(); }
void RosterInventoryController::OnFactionMissionWrestlerSelected(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnClickJoinUpdate() { NOT_BUILT(); }
void RosterInventoryController::OnClickAutoFill() { NOT_BUILT(); }
void RosterInventoryController::OnClickRemoveAll() { NOT_BUILT(); }
void RosterInventoryController::SetRemoveAllButton(const Ref<SceneObject>& section) { NOT_BUILT(); }
void RosterInventoryController::DisableRemoveAllButton() { NOT_BUILT(); }
void RosterInventoryController::InitialEnforcerRoster() { NOT_BUILT(); }
void RosterInventoryController::UpdateEnforcerScroll() { NOT_BUILT(); }
void RosterInventoryController::OnClickSelectEnforcerCallback(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnclickRemoveEnforcer() { NOT_BUILT(); }
void RosterInventoryController::EnforcerBack() { NOT_BUILT(); }
void RosterInventoryController::InitialScoutMissionRoster(const Ptr<ScoutMissionInfo>& mission) { NOT_BUILT(); }
void RosterInventoryController::UpdateScoutMissionScroll() { NOT_BUILT(); }
void RosterInventoryController::OnClickScoutMissionSuperstarSelectedCallback(Tile tile) { NOT_BUILT(); }
void RosterInventoryController::OnConfirmSelectScoutMissionSS() { NOT_BUILT(); }
void RosterInventoryController::OnClickAutoFillScoutMissionSS() { NOT_BUILT(); }
void RosterInventoryController::OnClickRemoveSuperstarButton() { NOT_BUILT(); }
