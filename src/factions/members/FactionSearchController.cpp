#include "factions/members/FactionSearchController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Random.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/FactionRequests.h"
#include "factions/members/FactionRoads.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static constexpr const char* kQuickJoin = "frontEnd_find_Healthy_Faction_r47";

static const ScreenFacts s_facts("frontEnd_allianceNoAlliance", {.menus = {MenuType::No_Alliance}});

DESCRIBE(FactionSearchController)
{
    TEMPLATE("Prefabs/frontEnd_allianceNoAlliance");
    FIELDS(searchField, searchInfoParent, currentSearchParent, currentSearchText, factionScrollerController)
    OPTIONAL_FIELDS(bannerImage, defaultFactionsShown, createButton)
    BUTTONS(OnClickSearch, OnClickClearSearchResults, OnClickCreate, OnClickQuickJoin)
}

void FactionSearchController::Setup()
{
    ICMultiplayerEvent::onProcessPlayerAlliance += Bind(this, &FactionSearchController::OnProcessPlayerAlliance);
}
void FactionSearchController::OnDestroyed()
{
    ICMultiplayerEvent::onProcessPlayerAlliance -= Bind(this, &FactionSearchController::OnProcessPlayerAlliance);
    if (AllianceManager::HasInstance()) AllianceManager::Instance()->IsNotBackPopupFaction = false;
}

Routine FactionSearchController::PushRoutine(Ptr<ScreenInfo> info)
{
    ICMultiplayerEvent::onProcessAllianceJoinRequestAccepted += Bind(this, &FactionSearchController::OnJoinRequestAccepted);
    const std::string& banner = MiscParams::Instance().FactionRecruitmentHubBanner;
    if (bannerImage && !banner.empty()) ZQXResourceManager::LoadOnDemandLooseTextureResourceToRawImage(banner, bannerImage);
    ShowSearched("");
    Switch(createButton, !AllianceManager::IsInFaction());
    const Ref<FactionManager_r47>& home = FactionManager_r47::Instance();
    if (home && std::exchange(home->QuickJoinImmediately, false)) OnClickQuickJoin();
    co_await UIScreen::PushRoutine(info);
}
Routine FactionSearchController::PopRoutine()
{
    ICMultiplayerEvent::onProcessAllianceJoinRequestAccepted -= Bind(this, &FactionSearchController::OnJoinRequestAccepted);
    co_await UIScreen::PopRoutine();
}

void FactionSearchController::PostPush()
{
    UIScreen::PostPush();
    if (AllianceManager::Instance()->OpenAlliances.empty()) RequestOpenFactions();
    else ShowOpenFactions();
}

// ---- The list

void FactionSearchController::RequestOpenFactions()
{
    const auto show = Bind(this, [](FactionSearchController& self, bool, const Value&) { self.ShowOpenFactions(); });
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetOpenAlliances(show)->AlsoIfLost());
}

// Some of them, others each time.
void FactionSearchController::ShowOpenFactions()
{
    const List<Ptr<AllianceData>>& open = AllianceManager::Instance()->OpenAlliances;
    const int more = open.Count() - defaultFactionsShown;
    ShowFactions(open, defaultFactionsShown, more > 0 ? Random::Below(more) : 0);
}

void FactionSearchController::ShowFactions(const List<Ptr<AllianceData>>& factions, int count, int offset)
{
    factionTileList.clear();
    const bool isMember = AllianceManager::IsInFaction();
    for (int i = offset; i < std::min(offset + count, factions.Count()); ++i) {
        const Ptr<AllianceData>& faction = factions[size_t(i)];
        if (isMember && faction->ID == AllianceManager::Instance()->PlayerAlliance->ID) continue;
        factionTileList.Add(New<FactionTileData>(faction));
        factionTileList.back()->onClick += Bind(this, &FactionSearchController::OnClickFactionTile);
    }
    StableSort(factionTileList, [](const Ptr<FactionTileData>& a, const Ptr<FactionTileData>& b) {
        return a->IsOutOfReach() < b->IsOutOfReach(); // those that he can join come first
    });
    if (!isMember) factionTileList.Add(New<FactionTileData>(nullptr, /*isButton=*/true));
    for (const Ptr<FactionTileData>& row : factionTileList) row->DataPopulateCallback = Bind(this, &FactionSearchController::Fill);
    factionScrollerController->SetData(factionTileList);
    factionScrollerController->Reset();
}

void FactionSearchController::Fill(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject>)
{
    if (const Ref<FactionTileController_r23> tile = As<FactionTileController_r23>(cell)) tile->Populate(As<FactionTileData>(row), true);
}

void FactionSearchController::OnClickFactionTile(Ptr<FactionTileData> row)
{
    isClickQuickJoin = false; // he chooses himself after all
    UIManager::Instance()->QueuePush("frontEnd_allianceDetail", New<ScreenInfo>(ScreenInfo{{"faction", row->allianceData}}));
}

// ---- Searching

void FactionSearchController::ShowSearched(const std::string& text)
{
    Switch(searchInfoParent, text.empty());
    Switch(currentSearchParent, !text.empty());
    if (!text.empty()) Write(currentSearchText, ZQXLocalization::Fill("!!FACTION_SEARCH_RESULTS", Text::Literal(text)));
}

void FactionSearchController::OnClickSearch()
{
    const std::string text(Trim(searchField->GetText()));
    searchField->SetText("");
    ShowSearched(text);
    if (text.empty()) return RequestOpenFactions();
    const auto show = Bind(this, [](FactionSearchController& self, bool succeeded, const Value&) {
        const List<Ptr<AllianceData>>& found = AllianceManager::Instance()->LastSearchResult;
        self.ShowFactions(found, found.Count(), 0);
        if (found.empty() && succeeded) Tell("!!ALLIANCE_NOT_EXIST_TITLE", "!!ALLIANCE_NOT_EXIST_DESC");
    });
    AllianceManager::Instance()->LastSearchResult.clear(); // a lost search finds nothing
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetAllAlliancesByName(text, show)->AlsoIfLost());
}

void FactionSearchController::OnClickClearSearchResults()
{
    ShowSearched("");
    ShowOpenFactions();
}

// ---- Founding, and joining at once

void FactionSearchController::OnClickCreate() { UIManager::Instance()->QueuePush("frontEnd_allianceCreate"); }

void FactionSearchController::OnClickQuickJoin()
{
    const Callback<> open = Bind(this, [](FactionSearchController& self) {
        self.isClickQuickJoin = true;
        UIManager::Instance()->QueuePush(kQuickJoin);
    });
    if (!AllianceManager::IsInFaction()) return open();
    const auto left = [open](bool succeeded, const Value&) {
        if (succeeded) open();
    };
    FactionManager_r47::Instance()->LeaveFaction(left, [] { SimplePopupController::Instance()->ResetSpritePromptFaction(); });
}

void FactionSearchController::OnProcessPlayerAlliance(AllianceProcessResult result)
{
    using Result = AllianceProcessResult;
    if (!isClickQuickJoin) return;
    if (result == Result::SuccessJoinAlliance) return PlayerInfoScript::Instance()->SaveWP();
    isClickQuickJoin = false; // it went wrong, or the new faction is there
    if (result != Result::SuccessPlayerFactionInfo && result != Result::SuccessJoin) return;
    if (!AllianceManager::IsInFaction()) return;
    FactionRoads::Welcome(AllianceManager::Instance()->PlayerAlliance->Name);
}

void FactionSearchController::OnJoinRequestAccepted(const std::string&, const std::string&)
{
    BottomMenuController::Instance()->OnClickAllianceMenu();
}
