#include "factions/invasion/map/InvasionZoneController_R28.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/Follow.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapLayoutData_R28.h"
#include "factions/invasion/shared/InvasionRulePopupController_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(InvasionZoneController_R28)
{
    TEMPLATE("Prefabs/Invasion/Zone");
    FIELDS(activeObj, inactiveObj, ActiveBG, ActiveButtonBG, InactiveBG, InactiveButtonBG, MultipleValueActive, MultipleValueInactive)
    BUTTONS(RuleOnClick)
}

void InvasionZoneController_R28::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onUpdateAllBattleMapData, &InvasionZoneController_R28::UpdateZoneState);
    Follow(this, ICMultiplayerEvent::onGetMapDataSuccess, &InvasionZoneController_R28::UpdateZoneState);
}

void InvasionZoneController_R28::Populate(const Ptr<InvasionZoneData_R28>& zone)
{
    if (!zone) return;
    invasionZoneData_R28 = zone;
    GetTransform().SetLocalPosition(zone->ZonePosition);
    for (const Ref<Text>& label : {MultipleValueActive, MultipleValueInactive}) Write(label, Grouped(zone->Multiple));
    const std::pair<std::string, Ref<Image>> pictures[] = {{zone->ActiveBGODL, ActiveBG}, {zone->ActiveButtonODL, ActiveButtonBG},
        {zone->InactiveBGODL, InactiveBG}, {zone->InactiveButtonODL, InactiveButtonBG}};
    for (const auto& [picture, image] : pictures)
        if (!picture.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/R28/" + picture, image);
    UpdateZoneState();
}

void InvasionZoneController_R28::UpdateZoneState()
{
    if (!invasionZoneData_R28) return;
    const int holder = invasionZoneData_R28->ActiveTeamPositionRotate;
    const bool isActive = invasionZoneData_R28->IsActive && holder != -1;
    Switch(activeObj, isActive);
    Switch(inactiveObj, !isActive);
    if (!isActive) return;
    for (const Ref<Image>& image : {ActiveBG, ActiveButtonBG}) image->SetColor(SharedSpritesHolder_R28::GetInvasionCircleCityColor(holder));
}

void InvasionZoneController_R28::RuleOnClick()
{
    if (FactionInvasionManager_R28::Instance()->isDrag) return;
    InvasionRulePopupController_R28::Show(InvasionRuleCategory::Full, int(InvasionRule::InvasionPoint));
}
