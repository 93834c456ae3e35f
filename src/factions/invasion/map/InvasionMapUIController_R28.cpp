#include "factions/invasion/map/InvasionMapUIController_R28.h"

#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/input/Input.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/invasion/arena/InvasionMainUI_R28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/map/InvasionMapCityController_R28.h"
#include "factions/invasion/map/InvasionMapController_R28.h"
#include "factions/invasion/map/InvasionMapUIStatisticController_R28.h"
#include "factions/invasion/shared/InvasionEnergy_R34.h"
#include "factions/invasion/shared/InvasionRulePopupController_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "net/RequestBuilder.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr const char *kCityMap = "frontEnd_invasion_cylinder_r28", *kBattleLogs = "frontEnd_invasion_battlelogs_popup_r28";

DESCRIBE(InvasionMapCityOveralController_R28) { FIELDS(Overall_Show, Overall_Hide) }
DESCRIBE(InvasionMapUIController_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_map_r28");
    FIELDS(InvasionMap, BottomMenu_Show, BottomMenu_Hide, ButtonClose, invasionMapCityOveralController_R28, FactionStatistic)
    FIELDS(invasionMapUIStatisticController_R28, phasePreparation, phaseBattle, lbl_BottomTitlePreparation, lbl_BottomTitleBattle)
    FIELDS(lbl_BottomButtonInvadePreparation, lbl_BottomButtonPingBattle, btn_BattleLog, chatBadge, lbl_NumberChatMessage)
    FIELDS(objButtonTarget, buttonTargetTitle, imgButtonTarget, objButtonZoom, invasionEnergyRoot)
    BUTTONS(CloseCityOnClick, InvadeCityOnClick, TargetOnclick, ButtonTargetOnClick, ButtonResetZoomOnClick, RulesOnClick, LogsOnClick)
    BUTTONS(ChatOnClick)
}

static Ptr<InvasionMapData_R28> MapOfPlayer() { return PlayerInfoScript::Instance()->invasionMapData_R28; }
static Ptr<UserInvasionInfo_R28> PlayerInInvasion() { return FactionInvasionManager_R28::Instance()->userInvasion; }

void InvasionMapUIController_R28::Open()
{
    const auto show = [before = MapOfPlayer()](bool, const Value&) {
        if (MapOfPlayer() != before) UIManager::Instance()->QueuePush(prefabName); // else the player has been told why not
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetMapData(show));
}

// ---- Coming and going

static StackCountType CountedChats()
{
    using enum StackCountType;
    const StackCountType always = Stack_AllianceChat | Stack_AllianceHelp | Stack_ActivityLog;
    return FactionInvasionManager_R28::IsInTeam() ? always | Stack_AllianceInvasionChat : always;
}

void InvasionMapUIController_R28::OnEnabled()
{
    using Screen = InvasionMapUIController_R28;
    namespace Events = ICMultiplayerEvent;
    Follow(this, InvasionMapCityController_R28::onSelectCity, &Screen::CityOnClick);
    Follow(this, InvasionMapCityController_R28::onTargetCity, &Screen::ShowButtonTarget);
    Follow(this, Events::onGetMapDataSuccess, &Screen::OnMapChanged);
    Follow(this, Events::onUpdateAllBattleMapData, &Screen::OnMapChanged);
    Follow(this, Events::onUpdatePingStatus, &Screen::UpdatePingStatus);
    Follow(this, Events::onRemovePingStatus, &Screen::HideButtonTarget);
    Follow(this, Events::onGetInvasionTeamInfoSuccess, &Screen::OnGetTeamInfoSuccess);
    Follow(this, Events::onInvasionSeasonDataNotFound, [](Screen&) {
        InvasionR28Util::Show("!!ERROR_INVASION_INVASIONSEASONDATANOTFOUND_TITTLE",
            ZQXLocalization::Get("!!ERROR_INVASION_INVASIONSEASONDATANOTFOUND_CONTENT"));
    });
    Follow(this, Events::onInvasionUserDataNotFound, [](Screen&) {
        InvasionR28Util::Show(
            "!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_TITTLE", ZQXLocalization::Get("!!ERROR_INVASION_INVASIONUSERDATANOTFOUND_CONTENT"));
    });
    Follow(this, Events::onInvasionElementDataNotFound, [](Screen&) {
        InvasionR28Util::Show("!!ERROR_INVASION_INVASIONELEMENTDATANOTFOUND_TITTLE",
            ZQXLocalization::Get("!!ERROR_INVASION_INVASIONELEMENTDATANOTFOUND_CONTENT"));
    });
    m_countedChats = CountedChats();
    StackCountManager::Instance()->SubscribeToChanged(m_countedChats, Bind(this, &Screen::UpdateChatBadge));
}
void InvasionMapUIController_R28::OnDisabled()
{
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance())
        counts->UnsubscribeFromChanged(m_countedChats, Bind(this, &InvasionMapUIController_R28::UpdateChatBadge));
}

void InvasionMapUIController_R28::Setup()
{
    PlayerInfoScript::Instance()->isInInvasionArena = true;
    Switch(objButtonTarget, false); // until a city tells that it is the target
    m_map = Instantiate(InvasionMap)->GetComponent<InvasionMapController_R28>();
    m_map->Populate();
    const bool isBattle = FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Battling;
    Switch(FactionStatistic, isBattle);
    if (isBattle) invasionMapUIStatisticController_R28->PopulateFromMap();
    ShowPhaseEnds();
    InvasionEnergy_R34::ShowBelow(invasionEnergyRoot);
}

void InvasionMapUIController_R28::PostTween()
{
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    if (phase == InvasionPhase::Preparation) InvasionRulePopupController_R28::TeachIfDue(InvasionRuleCategory::Tutorial2);
    if (phase == InvasionPhase::Battling) InvasionRulePopupController_R28::TeachIfDue(InvasionRuleCategory::Tutorial3);
}

void InvasionMapUIController_R28::Back()
{
    PlayerInfoScript::Instance()->isInInvasionArena = false;
    if (const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>())
        if (const Ref<InvasionMainUI_R28> panel = home->GetComponentBelow<InvasionMainUI_R28>()) panel->PopulateFooter(/*isFromMap=*/true);
    UIScreen::Back();
}

Routine InvasionMapUIController_R28::PopRoutine()
{
    CloseMap();
    return UIScreen::PopRoutine();
}
void InvasionMapUIController_R28::OnDestroyed() { CloseMap(); } // also when the whole stack is cleared
void InvasionMapUIController_R28::CloseMap()
{
    if (m_map) DestroyNow(&m_map->GetObject());
}

void InvasionMapUIController_R28::OnFocus()
{
    UIScreen::OnFocus();
    ShowInvasionMap();
    onMapFocus(true);
}
void InvasionMapUIController_R28::OnLostFocus()
{
    HideInvasionMap();
    onMapFocus(false);
    UIScreen::OnLostFocus();
}

void InvasionMapUIController_R28::ShowInvasionMap()
{
    if (!m_map || !std::exchange(isMapHidden, false)) return;
    m_map->GetObject().SetActive(true);
    m_map->isMovable = true;
    m_map->InvasionMap_Show->PlayWithCallback(Bind(this, &InvasionMapUIController_R28::ResetView));
}

// Below popups it can still be made out.
void InvasionMapUIController_R28::HideInvasionMap()
{
    if (!m_map || std::exchange(isMapHidden, true)) return;
    const Ref<UIScreen> above = UIManager::Instance()->TopScreen();
    m_map->isMovable = false;
    m_map->GetObject().SetActive(above && above->KeepUnderlyingScreen);
    if (m_map->GetObject().IsActive()) m_map->InvasionMap_Hide->Play();
}

// Who has read the rules goes on where he was; all others at the city that they have looked at last.
void InvasionMapUIController_R28::ResetView()
{
    if (!m_map || isMapHidden || std::exchange(isClickRuleButton, false)) return;
    m_map->ResetMapState();
    const std::optional<std::string> last = InvasionR28Util::GetSelectedElementId();
    if (const City city = last ? m_map->FindCity(*last) : nullptr) city->FocusOnCity();
}

// ---- The end of a phase

void InvasionMapUIController_R28::ShowPhaseEnds()
{
    const FactionInvasionManager_R28& invasions = *FactionInvasionManager_R28::Instance();
    const Ptr<InvasionDetailData> invasion = invasions.curFactionInvasion;
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const bool isPreparing = invasions.currentServerState == InvasionState::Preparation;
    Switch(btn_BattleLog, !isPreparing && invasion && (phase == InvasionPhase::Battling || phase == InvasionPhase::End));
    if (!invasion) return;
    if (isPreparing)
        StartRoutine(ShowPhaseEnd(
            invasion->timePreparationEnd, "!!INVASION_POPUP_MATCHMAKING_HAS_BEGUN_TITLE", "!!INVASION_POPUP_MATCHMAKING_HAS_BEGUN"));
    else if (phase == InvasionPhase::Battling)
        StartRoutine(
            ShowPhaseEnd(invasion->timeBattleEnd, "!!INVASION_POPUP_INVASION_HAS_ENDED_TITLE", "!!INVASION_POPUP_INVASION_HAS_ENDED"));
}
Routine InvasionMapUIController_R28::ShowPhaseEnd(DateTime end, const char* title, const char* body)
{
    if (InvasionR28Util::SecondsLeft(end) == 0) co_return; // the player knows
    while (InvasionR28Util::SecondsLeft(end) > 0) co_await RealSeconds(1);
    InvasionR28Util::Show(title, ZQXLocalization::Get(body), &InvasionR28Util::ReturnToArena);
}

// Much can happen in a minute.
void InvasionMapUIController_R28::OnAppPause(bool paused)
{
    constexpr int kStillFresh = 60; // s
    if (paused) pausedTime = DateTime::Now();
    else if (!popupIsShowing && pausedTime != DateTime() && (DateTime::Now() - pausedTime).TotalSeconds() >= kStillFresh) {
        popupIsShowing = true;
        InvasionR28Util::Show(
            "!!INVASION_OUT_OF_SYNC_TITLE", ZQXLocalization::Get("!!INVASION_OUT_OF_SYNC_MSG"), &InvasionR28Util::ReturnToArena);
    }
}

// ---- The chosen city

void InvasionMapUIController_R28::CityOnClick(const City& city)
{
    if (!city || !city->HasCity()) return;
    if (m_city && m_city != city) m_city->HideTapEffect();
    m_city = city;
    m_chosenAt = Clock::Real();
    ButtonClose->SetCatchesTouches(true);
    OnMapChanged();
    PlayTween(invasionMapCityOveralController_R28->Overall_Show);
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    if (phase == InvasionPhase::Preparation || phase == InvasionPhase::Battling) PlayTween(BottomMenu_Show);
    m_map->OnSelectCity(city->GetTransform().GetPosition());
}

void InvasionMapUIController_R28::HideChosenCity()
{
    const City city = std::exchange(m_city, nullptr);
    ButtonClose->SetCatchesTouches(false);
    PlayTween(invasionMapCityOveralController_R28->Overall_Hide);
    PlayTween(BottomMenu_Hide);
    city->HideTapEffect();
    city->UpdateCityEffect();
}

void InvasionMapUIController_R28::CloseCityOnClick()
{
    constexpr double kDoubleTap = 0.5; // s
    if (!m_city || Clock::Real() < m_chosenAt + kDoubleTap) return;
    PlaySound("Sounds/Back");
    const City city = m_city;
    HideChosenCity();
    m_map->OnDeselectCity();
    city->InitBubbles();
}

// The server may have sent new records.
void InvasionMapUIController_R28::OnMapChanged()
{
    if (m_city) {
        const Ptr<InvasionElementData_R28> city = MapOfPlayer()->GetInvasionElementData(m_city->invasionElementData_R28->ElementID());
        invasionMapCityOveralController_R28->SetCity(city, m_city->invasionMapLayoutData_R28);
        invasionMapCityOveralController_R28->UpdateAllData();
    }
    UpdateBottomMenu();
}

void InvasionMapUIController_R28::UpdateBottomMenu()
{
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    const bool isPreparing = phase == InvasionPhase::Preparation, isBattle = phase == InvasionPhase::Battling && m_city;
    const bool isOwn = m_city && m_city->IsOwn(), mayMark = isBattle && !isOwn && PlayerInInvasion() && PlayerInInvasion()->isLeader;
    Switch(phasePreparation, isPreparing || (isBattle && !mayMark));
    Switch(phaseBattle, mayMark);

    const char *title = "!!INVASION_CITY_SET_UP_DEFENSE_FOR_YOUR_CITY", *button = "!!INVASION_BUTTON_VIEW_CITY";
    const bool isNobodys = m_city && m_city->OwnerPosition() == InvasionMapData_R28::kNeutralPosition;
    const char* others = isNobodys ? "!!INVASION_INVADE_NEUTRAL_TITLE" : "!!INVASION_INVADE_TEXT_BOX_TITLE";
    if (isBattle) {
        title = isOwn ? "!!INVASION_INVADE_VIEW_MY_CITY_TITLE" : others;
        button = isOwn ? "!!INVASION_INVADE_VIEW_MY_CITY_BUTTON" : "!!INVASION_INVADE_TEXT_BOX_INVADE_BUTTON";
    }
    Write(lbl_BottomTitlePreparation, ZQXLocalization::Get(title));
    Write(lbl_BottomButtonInvadePreparation, ZQXLocalization::Get(button));
    if (!mayMark) return;
    Write(lbl_BottomTitleBattle, ZQXLocalization::Get(others));
    Write(lbl_BottomButtonPingBattle,
        ZQXLocalization::Get(m_city->invasionElementData_R28->isPing() ? "!!INVASION_INVADE_PING_CANCEL_BUTTON"
                                                                       : "!!INVASION_INVADE_TEXT_BOX_TARGET_BUTTON"));
}

// ---- Into a city

void InvasionMapUIController_R28::InvadeCityOnClick()
{
    if (m_city) EnterCity(m_city);
}

// A city of its own: the chosen one is let go on the way.
void InvasionMapUIController_R28::EnterCity(City city)
{
    const Ptr<InvasionElementData_R28> element = city->invasionElementData_R28;
    if (!element->isCanAttack && !city->IsOwn()) return Toast("!!INVASION_TOAST_ATTACK_ADJACENT_CITY");
    if (m_city) HideChosenCity();
    city->StopBubbleRoutine();
    PlayerInfoScript::Instance()->curInvasionElementData_R28 = element;
    UIManager::Instance()->QueuePush(
        kCityMap, New<ScreenInfo>(ScreenInfo{{"MenuType", MenuType::Invasion_BattleMapCityCylinder}, {"InvasionElementData", element}}));
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetInvasionElementDataDetail(element->team_position, element->element_index));
}

void InvasionMapUIController_R28::DeeplinkInvadeCity()
{
    const Ptr<InvasionElementData_R28> element = PlayerInfoScript::Instance()->curInvasionElementData_R28;
    if (const City city = element && m_map ? m_map->FindCity(element->ElementID()) : nullptr) EnterCity(city);
}
bool InvasionMapUIController_R28::isPopulateStatisticDone() const { return invasionMapUIStatisticController_R28->isPopulateStatisticDone; }

// ---- The target of the player's team

void InvasionMapUIController_R28::TargetOnclick()
{
    if (!m_city) return;
    const InvasionElementData_R28& city = *m_city->invasionElementData_R28;
    Multiplayer::ExecuteWithBlocking(city.isPing() ? Multiplayer::InvasionRemovePingSignal(city.team_position, city.element_index)
                                                   : Multiplayer::InvasionPingSignal(city.team_position, city.element_index));
}

void InvasionMapUIController_R28::ButtonTargetOnClick()
{
    if (!m_target) return;
    CloseCityOnClick();
    EnterCity(m_target);
}

void InvasionMapUIController_R28::ShowButtonTarget(const City& city)
{
    if (!city || !city->HasCity()) return;
    m_target = city;
    Write(buttonTargetTitle, ZQXLocalization::Get(city->invasionMapLayoutData_R28->CityName));
    imgButtonTarget->SetColor(SharedSpritesHolder_R28::GetInvasionCircleCityColor(city->OwnerPosition()));
    Switch(objButtonTarget, true);
    UpdateBottomMenu();
    if (!m_removingTarget) UpdatePingStatus(city->invasionElementData_R28->ping_time);
}
void InvasionMapUIController_R28::HideButtonTarget()
{
    m_removingTarget.Stop();
    Switch(objButtonTarget, false);
    UpdateBottomMenu();
}

void InvasionMapUIController_R28::UpdatePingStatus(int until)
{
    m_removingTarget.Stop();
    m_removingTarget = StartRoutine(RemovePingSignal(until));
    UpdateBottomMenu();
}
Routine InvasionMapUIController_R28::RemovePingSignal(int until)
{
    const int64_t left = InvasionR28Util::SecondsLeft(DateTime::FromUnix(until));
    if (left == 0) co_return;
    co_await RealSeconds(double(left));
    HideButtonTarget();
}

// ---- Each frame

void InvasionMapUIController_R28::OnFrame()
{
    if (!m_map) return;
    if (m_city && Input::Touches().size() > 1) CloseCityOnClick();
    m_map->showsNames = !m_city; // the panel has that of the chosen one
    const bool canZoomBack = !m_city && !m_map->IsAtBaseSize();
    if (objButtonZoom->IsActiveItself() != canZoomBack) objButtonZoom->SetActive(canZoomBack);
}
void InvasionMapUIController_R28::ButtonResetZoomOnClick()
{
    if (m_map) m_map->ResetViewToBase();
}

// ---- Doors

void InvasionMapUIController_R28::RulesOnClick()
{
    isClickRuleButton = true;
    InvasionRulePopupController_R28::Show(InvasionRuleCategory::Full);
}

void InvasionMapUIController_R28::LogsOnClick()
{
    FactionInvasionTeamManager_R28::Instance()->GetAllTeamInfoRequest(InvasionUpdateTeamInfoAction::OpenBattleLog);
}
void InvasionMapUIController_R28::OnGetTeamInfoSuccess(int)
{
    const FactionInvasionTeamManager_R28& teams = *FactionInvasionTeamManager_R28::Instance();
    if (teams.UpdateTeamInfoAction != InvasionUpdateTeamInfoAction::OpenBattleLog || TopScreenName() == kBattleLogs) return;
    UIManager::Instance()->QueuePush(kBattleLogs, New<ScreenInfo>(ScreenInfo{{"tab", teams.GetDefaultTabIndex()}}));
}

void InvasionMapUIController_R28::ChatOnClick() { FactionChatPopupController::Open(); }
void InvasionMapUIController_R28::UpdateChatBadge(int count)
{
    Switch(chatBadge, count > 0);
    Write(lbl_NumberChatMessage, Grouped(count));
}
