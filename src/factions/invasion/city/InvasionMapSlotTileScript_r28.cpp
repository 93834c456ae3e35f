#include "factions/invasion/city/InvasionMapSlotTileScript_r28.h"

#include "app/profile/PlayerInfoScript.h"
#include "campaign/map/TurningMap.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Screen.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/city/InvasionMapCylinderNodeScript_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/map/InvasionCityCountdowns.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// ---- A post

DESCRIBE(InvasionMapSlotItem_r28) { FIELDS(SlotItem, SlotItemBorder) }

void InvasionMapSlotItem_r28::Populate(const Ptr<InvasionUserSlotData>& entry, bool isInOwnCity, const Ptr<Sprite>& sprite)
{
    SlotItem->SetSprite(entry ? sprite : SharedSpritesHolder_R28::Instance()->GrayStickSlot);
    Switch(SlotItemBorder, entry && isInOwnCity && entry->IsOwner());
}

// ---- The tile

DESCRIBE(InvasionMapSlotTileScript_r28)
{
    FIELDS(ShowTween, HideTween, QuestNameParent, QuestName, NormalCityContainer, NeutralCityContainer)
    FIELDS(Team1SlotContainer, Team2SlotContainer, Team1ForNeutralSlotContainer, Team2ForNeutralSlotContainer, Team3ForNeutralSlotContainer)
    OPTIONAL_FIELDS(TakeOverBackgroundContainer, TakeOverSmallBackgroundContainer, TakeOverContainerScript, PortraitOffset, BossOffset)
}

void InvasionMapSlotTileScript_r28::Populate(const Ref<InvasionMapCylinderNodeScript_r28>& node)
{
    constexpr float kFarAway = 5000; // until it has found its node
    mMapNodeToAlign = node;
    GetTransform().SetPosition({kFarAway, kFarAway, kFarAway});
}

void InvasionMapSlotTileScript_r28::OnAfterAnimation()
{
    if (!mMapNodeToAlign) return;
    const Vector2 offset = mMapNodeToAlign->InvasionMapNodeData->IsBoss ? BossOffset : PortraitOffset;
    GetTransform().SetPosition(mMapNodeToAlign->GetProjectedUIPos() + offset * (Screen::Size().y / 10));
}

void InvasionMapSlotTileScript_r28::UpdateVisibility(PortraitShowStatus status)
{
    using enum PortraitShowStatus;
    if (status == Hide && Active) this->Hide();
    else if ((status == Show || status == Selected) && !Active) this->Show();
}

void InvasionMapSlotTileScript_r28::Show()
{
    HideTween->StopAndReset();
    ShowTween->Play();
    Active = true;
}

void InvasionMapSlotTileScript_r28::Hide()
{
    ShowTween->StopAndReset();
    HideTween->Play();
    Active = false;
}

void InvasionMapSlotTileScript_r28::ForceHide()
{
    GetObject().SetActive(false);
    Active = false;
}

// ---- Who has what

static Ptr<Sprite> PostOf(const std::string& team)
{
    constexpr int kNobodys = 4;
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    return SharedSpritesHolder_R28::Instance()->GetSlotStickSprite(map ? map->ListTeamPositionRotate.Get(team, kNobodys) : kNobodys);
}

static Ptr<InvasionMapNodeSlotStateData> PlaceAt(const InvasionMapNodeStateData& node, size_t place)
{
    return node.Slots.Get(std::to_string(place));
}

// All who defend it are beaten, and the way on is free; or nobody was there at all.
bool InvasionMapSlotTileScript_r28::IsFallen() const
{
    const InvasionElementData_R28& city = mNodeState->ElementData;
    return (!city.IsDuringSetDefenseMode() && mNodeState->IsTakenOver() && mNodeState->CanBeAttacked) ||
           (city.IsDefenseTeamEmpty() && city.taken_time > 0);
}

void InvasionMapSlotTileScript_r28::LoadDefenesSlots(const Posts& posts) const
{
    const InvasionElementData_R28& city = mNodeState->ElementData;
    const Ptr<Sprite> sprite = PostOf(city.owner_team_id);
    for (size_t i = 0; i < posts.size(); ++i) {
        const Ptr<InvasionMapNodeSlotStateData> place = PlaceAt(*mNodeState, i);
        Switch(posts[i], bool(place));
        if (place) posts[i]->Populate(place->DefenseSlot(), city.IsDefenseTeam(), sprite);
    }
}

bool InvasionMapSlotTileScript_r28::LoadAttackSlotUI(const std::string& team, const Posts& posts) const
{
    const InvasionElementData_R28& city = mNodeState->ElementData;
    bool shows = team == FactionInvasionManager_R28::TeamId() || city.IsDefenseTeam();
    for (size_t i = 0; i < posts.size(); ++i) {
        const Ptr<InvasionMapNodeSlotStateData> place = PlaceAt(*mNodeState, i);
        const Ptr<InvasionUserSlotData> attack = place ? place->GetSlotByTeamID(team) : nullptr;
        if (!attack) {
            Switch(posts[i], place && place->DefenseSlot());
            continue;
        }
        shows = shows || attack->Status != InvasionSlotStatus::NA;
        if (attack->Status == InvasionSlotStatus::Defeated) posts[i]->Populate(attack, city.IsDefenseTeam(), PostOf(team));
    }
    return shows;
}

void InvasionMapSlotTileScript_r28::LoadAttackSlots() const
{
    constexpr int kRowOf[4][3]{{0, 2, 1}, {1, 0, 2}, {2, 1, 0}, {1, 2, 2}}; // by the owner's and the attacker's colour; 0: none
    if (!mNodeState) return;
    const InvasionElementData_R28& city = mNodeState->ElementData;
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    const Posts rows[]{Team1SlotContainer->GetComponentsBelow<InvasionMapSlotItem_r28>(Inactive::Include),
        Team2SlotContainer->GetComponentsBelow<InvasionMapSlotItem_r28>(Inactive::Include)};
    const auto owner = size_t(SharedSpritesHolder_R28::GetInvasionCircleCityColorEnum(city.team_position_rotate()));
    for (size_t i = 0; i < std::min(rows[0].size(), rows[1].size()); ++i) {
        const Ptr<InvasionMapNodeSlotStateData> place = PlaceAt(*mNodeState, i);
        for (const Posts& row : rows) Switch(row[i], bool(place));
        for (const std::string& team : place ? place->AttackTeamIDs() : List<std::string>()) {
            const Ptr<InvasionUserSlotData> attack = place->GetSlotByTeamID(team);
            const int position = map ? map->ListTeamPositionRotate.Get(team, 0) : 0;
            const auto color = size_t(SharedSpritesHolder_R28::GetInvasionCircleCityColorEnum(position));
            const int row = position > 0 && attack->Status != InvasionSlotStatus::NA && color < 3 ? kRowOf[owner][color] : 0;
            if (row > 0) rows[row - 1][i]->Populate(attack, city.IsDefenseTeam(), PostOf(team));
        }
    }
}

void InvasionMapSlotTileScript_r28::RefreshSlotData(const Ptr<InvasionMapNodeStateData>& state)
{
    if (!state || !state->MapNodeLayout) return;
    mNodeState = state;
    const InvasionElementData_R28& city = state->ElementData;
    const bool isNeutral = city.IsNeutralCity(), isPreparing = city.IsDuringSetDefenseMode();
    QuestName->SetText(ZQXLocalization::Get(state->MapNodeLayout->Title));
    Switch(NormalCityContainer, !isNeutral);
    Switch(NeutralCityContainer, isNeutral);

    const List<Ref<SceneObject>> rows =
        isNeutral ? List<Ref<SceneObject>>{Team1ForNeutralSlotContainer, Team2ForNeutralSlotContainer, Team3ForNeutralSlotContainer}
                  : List<Ref<SceneObject>>{Team1SlotContainer, Team2SlotContainer};
    const List<std::string> teams = isPreparing ? List<std::string>{city.owner_team_id} : city.AttackTeamIds();
    for (size_t i = 0; i < rows.size(); ++i) {
        const Posts posts = rows[i]->GetComponentsBelow<InvasionMapSlotItem_r28>(Inactive::Include);
        const bool hasTeam = i < teams.size();
        if (hasTeam) LoadDefenesSlots(posts);
        Switch(rows[i], hasTeam && (isPreparing || LoadAttackSlotUI(teams[i], posts)));
    }

    const bool isDisputed = state->IsFinal() && city.IsDuringDispute() && city.IsTakenOver() && !city.IsDefenseTeamEmpty();
    Switch(TakeOverContainerScript, isDisputed);
    if (isDisputed && TakeOverContainerScript) TakeOverContainerScript->Populate(Self(const_cast<InvasionElementData_R28*>(&city)));
    Switch(TakeOverSmallBackgroundContainer, IsFallen());
    Switch(QuestNameParent, !IsFallen() || !TakeOverSmallBackgroundContainer);
}

void InvasionMapSlotTileScript_r28::ActiveDefeatedUI(bool isSelected)
{
    if (mNodeState) Switch(TakeOverBackgroundContainer, isSelected && IsFallen());
}
