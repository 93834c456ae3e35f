#include "factions/invasion/map/InvasionTakeOverCityController_R28.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/DateTime.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionMapLayoutData_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(InvasionTakeOverCityController_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_takeover_city_r28");
    FIELDS(imgBackgroundBanner, imgCityIcon, txtDescription, txtContent)
    OPTIONAL_FIELDS(txtMiddleContent)
}

void InvasionTakeOverCityController_R28::Show(const Ptr<InvasionElementData_R28>& city, TakeOverDisplayType type)
{
    UIManager::Instance()->QueuePush(PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{"city", city}, {"displayType", type}}));
}

Routine InvasionTakeOverCityController_R28::PushRoutine(Ptr<ScreenInfo> info)
{
    mCityData = info ? info->TryGet<Ptr<InvasionElementData_R28>>("city") : nullptr;
    mDisplayType = info ? info->TryGet<TakeOverDisplayType>("displayType") : TakeOverDisplayType::TakenNode;
    if (mCityData) Populate();
    co_await UIScreen::PushRoutine(info);
}

void InvasionTakeOverCityController_R28::Populate()
{
    const InvasionElementData_R28& city = *mCityData;
    const int position = city.team_position_rotate();
    imgBackgroundBanner->SetColor(SharedSpritesHolder_R28::GetInvasionCircleCityColor(position));
    const Ptr<InvasionMapLayoutData_R28> place = city.InvasionMapLayoutData();
    const Ptr<Sprite> picture = place ? SharedSpritesHolder_R28::Instance()->GetPictureOf(*place, position) : nullptr;
    Switch(imgCityIcon, bool(picture));
    if (picture) imgCityIcon->SetSprite(picture);

    const std::string fallen = ZQXLocalization::Fill("!!INVASION_NOTICE_TEAM_CITY_IS_DOWN", city.CityName());
    std::string description, content;
    if (mDisplayType == TakeOverDisplayType::TakenCity) {
        description = fallen;
        content = ZQXLocalization::Get("!!INVATION_BATTLE_WIN_CITY_HINTS");
    } else if (mDisplayType == TakeOverDisplayType::TakenFinalNode && !city.CityName().empty()) {
        description = fallen;
        if (city.ClientTakenTime() > 0 && !city.IsDefenseTeamEmpty())
            content = ZQXLocalization::Fill(
                "!!INVASION_CITY_NODE_TAKE_OVER_IN", InvasionR28Util::TimeLeft(DateTime::FromUnix(city.ClientTakenTime())));
    }
    Write(txtDescription, description);
    Write(txtContent, content);
    Write(txtMiddleContent, "");
}

void InvasionTakeOverCityController_R28::PostTween() { StartRoutine(Disappear()); }

Routine InvasionTakeOverCityController_R28::Disappear()
{
    co_await RealSeconds(DISPLAY_DURATION);
    const auto hasNoDefenders = [](const auto& node) { return node.value->FilledDefenseSlots() == 0; };
    const bool needsDefence =
        mDisplayType == TakeOverDisplayType::TakenCity && mCityData && std::ranges::any_of(mCityData->Nodes, hasNoDefenders);
    if (needsDefence) {
        InvasionR28Util::Show("!!INVASION_POPUP_WON_OVER_CITY_TITLE", ZQXLocalization::Get("!!INVASION_POPUP_WON_OVER_CITY_CONTENT"),
            Bind(this, [](InvasionTakeOverCityController_R28& self) { self.StartRoutine(CloseWhenOnTop(&self)); }));
        co_return;
    }
    co_await CloseWhenOnTop(this);
}
