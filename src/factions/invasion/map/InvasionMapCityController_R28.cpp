#include "factions/invasion/map/InvasionMapCityController_R28.h"

#include "app/assets/ZQXLODManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRequests.h"
#include "net/RequestBuilder.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(InvasionMapCityController_R28)
{
    TEMPLATE("Prefabs/Invasion/City");
    FIELDS(img_Circle, img_City, TitleCityName, CityHealth, BottomBar, obj_Multiple, UIRoot)
    FIELDS(TapEffect, TapEffect_1, CanAttackEffect, CanAttackEffect_1, TargetEffect, UnderAttackEffect, UnderContructionEffect)
    FIELDS(prb_TakeOver, prb_UnderContructor, rootTakeOver, rootUnderContructor, prb_Bubble, root_BubbleLeft, root_BubbleRight)
    BUTTONS(OnClickCity)
}

void InvasionMapCityController_R28::OnEnabled()
{
    using City = InvasionMapCityController_R28;
    namespace Events = ICMultiplayerEvent;
    Follow(this, Events::onUpdatePingStatus, &City::UpdateTargetStatus);
    Follow(this, Events::onRemovePingStatus, &City::UpdateRemoveTarget);
    Follow(this, Events::onStartInvasionBattle, &City::StartInvasionBattleCallback);
    Follow(this, Events::onEndInvasionBattle, &City::EndInvasionBattleCallback);
    Follow(this, Events::onGetMapDataSuccess, &City::UpdateAllCityUI);
    Follow(this, Events::onUpdateAllBattleMapData, &City::UpdateAllCityUI);
    Follow(this, Events::onInvasionDoneSetDefenseSlot, &City::UpdateCityBaseData);
    Follow(this, Events::onInvasionDoneRemoveDefenseSlot, &City::UpdateCityBaseData);
    Follow(this, InvasionMapUIController_R28::onMapFocus, &City::OnMapFocus);
}

bool InvasionMapCityController_R28::IsStrongDevice() { return !ZQXLODManager::IsLowEndDevice() && ZQXLODManager::IsHDDevice(); }

// ---- Which city

void InvasionMapCityController_R28::Populate(int rotatedPosition, int elementIndex)
{
    def_team_position = rotatedPosition;
    def_element_index = elementIndex;
    FindCity();
    if (!HasCity()) return Switch(UIRoot, false);
    Switch(obj_Multiple, invasionMapLayoutData_R28->MultiplierImageID != 0);
    InitCity();
    UpdateAllData();
    UpdateCityEffect();
    InitBubbles();
    if (InvasionR28Util::GetSelectedElementId() == invasionElementData_R28->ElementID()) FocusOnCity();
}

// Each answer of the server has brought new records.
void InvasionMapCityController_R28::FindCity()
{
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    const std::string layoutId = InvasionMapData_R28::LayoutId(def_team_position, def_element_index);
    const Ptr<InvasionMapLayoutData_R28> layout = InvasionMapLayoutDataManager_R28::Instance().GetData(layoutId);
    SetCity(map && layout ? map->FindOnMap(def_team_position, def_element_index) : nullptr, layout);
}

bool InvasionMapCityController_R28::IsOwn() const { return HasCity() && invasionElementData_R28->IsDefenseTeam(); }
bool InvasionMapCityController_R28::IsHQ() const { return !HasCity() || invasionMapLayoutData_R28->Type == InvasionMapCityType::HQ; }
bool InvasionMapCityController_R28::IsCenter() const
{
    return def_team_position == InvasionMapData_R28::kNeutralPosition && def_element_index == 0;
}

int InvasionMapCityController_R28::OwnerPosition() const
{
    const std::string& owner = invasionElementData_R28->owner_team_id;
    if (owner.empty()) return def_team_position;
    const int position = PlayerInfoScript::Instance()->invasionMapData_R28->ListTeamPositionRotate.Get(owner, 0);
    if (position > 0) return position;
    return owner == InvasionElementData_R28::kNeutral ? InvasionMapData_R28::kNeutralPosition : def_team_position;
}

// ---- What it looks like

void InvasionMapCityController_R28::InitCity()
{
    UppdateCityImage(invasionMapLayoutData_R28->Type);
    UpdateCityCircleColor();
    Switch(CityHealth, isShowInfo);
    isShowingInfo = false;
    Switch(TitleCityName, isShowInfo);
    Switch(BottomBar, false);
}

void InvasionMapCityController_R28::UppdateCityImage(InvasionMapCityType type)
{
    const Ref<SharedSpritesHolder_R28> art = SharedSpritesHolder_R28::Instance();
    const InvasionMapLayoutData_R28& layout = *invasionMapLayoutData_R28;
    isShowInfo = type == InvasionMapCityType::City || type == InvasionMapCityType::Neutral;
    if (type != InvasionMapCityType::None) img_City->SetSprite(art->GetPictureOf(layout, def_team_position));
    const bool hasLargeRing = type == InvasionMapCityType::HQ || IsCenter();
    if (type != InvasionMapCityType::None)
        img_Circle->SetSprite(
            hasLargeRing ? art->GetInvasionCircleHQ(def_team_position) : art->GetInvasionCircleCity(layout.MultiplierImageID));
}

// The ring tells whose it is. While teams prepare, the player's own defences stand out.
void InvasionMapCityController_R28::UpdateCityCircleColor()
{
    constexpr int kPlayerDefends = 5;
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const bool isPreparing = invasions && invasions->currentServerState == InvasionState::Preparation;
    if (isShowInfo) team_color = isPreparing && invasionElementData_R28->isThisPlayerSetDefenseHere() ? kPlayerDefends : OwnerPosition();
    else team_color = def_team_position;
    img_Circle->SetColor(SharedSpritesHolder_R28::GetInvasionCircleCityColor(team_color));
}

void InvasionMapCityController_R28::UpdateAllCityUI()
{
    FindCity();
    if (IsHQ()) return;
    UpdateAllData();
    UpdateCityCircleColor();
    UpdateCityEffect();
    ShowLabels();
    StopBubbleRoutine();
    InitBubbles();
}

void InvasionMapCityController_R28::ShowInfoFor(float cameraSize, bool showsNames)
{
    constexpr float kLargestForLabels = 16, kLargestForEffects = 20;
    const bool showsEffects = cameraSize <= kLargestForEffects || IsStrongDevice();
    if (std::exchange(m_showsEffects, showsEffects) != showsEffects)
        for (const Ref<SceneObject>& place : {root_BubbleLeft, root_BubbleRight, rootTakeOver, UnderAttackEffect, UnderContructionEffect})
            Switch(place, showsEffects);
    const bool shows = isShowInfo && showsNames && cameraSize <= kLargestForLabels;
    if (std::exchange(isShowingInfo, shows) != shows) ShowLabels();
}
// Points and health matter where the player can do something about them.
void InvasionMapCityController_R28::ShowLabels()
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const bool isPreparing = invasions && invasions->currentServerState == InvasionState::Preparation;
    Switch(TitleCityName, isShowingInfo);
    Switch(BottomBar, isShowingInfo && (invasionElementData_R28->isCanAttack || (isPreparing && def_team_position == 1)));
}

void InvasionMapCityController_R28::OnMapFocus(bool isFocused)
{
    if (isFocused) return UpdateAllCityUI();
    StopBubbleRoutine();
    HideAllBubble();
}

// ---- Taps

void InvasionMapCityController_R28::OnClickCity()
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    if (!HasCity() || !invasions || invasions->isDrag) return;
    const InvasionElementData_R28& city = *invasionElementData_R28;
    if (IsHQ()) return OpenOwner();
    if (city.IsUnderContructor() && !IsOwn()) return; // its sign tells until when
    if (FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation && def_team_position != 1)
        return Toast("!!INVASION_TOAST_TAPON_OPPONENT_IN_PREP");
    if (city.team_id.empty()) return;
    StopBubbleRoutine();
    HideAllBubble();
    InvasionR28Util::RememberSelectedElement(city.ElementID());
    onSelectCity(this);
    ShowTapEffect();
    HideTakenOver();
}

static void ShowOwner(const std::string& factionId)
{
    const Ptr<AllianceData>& own = AllianceManager::Instance()->PlayerAlliance;
    const Ptr<AllianceData> faction = own && own->ID == factionId ? own : AllianceManager::Instance()->FindAllianceData(factionId);
    if (faction) UIManager::Instance()->QueuePush("frontEnd_allianceDetail_ViewOnly", New<ScreenInfo>(ScreenInfo{{"faction", faction}}));
}
void InvasionMapCityController_R28::OpenOwner()
{
    InvasionR28Util::ClearRememberedElement();
    const std::string faction = InvasionTeamId(invasionElementData_R28->team_id).faction;
    if (faction.empty() || faction == InvasionElementData_R28::kNeutral) return;
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetFactionData(faction, [faction](bool, const Value&) { ShowOwner(faction); }));
}

void InvasionMapCityController_R28::FocusOnCity() { StartRoutine(TapSoon()); }
Routine InvasionMapCityController_R28::TapSoon()
{
    co_await RealSeconds(0.01);
    OnClickCity();
}
