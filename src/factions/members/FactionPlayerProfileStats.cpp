#include "factions/members/FactionPlayerProfileStats.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/UIButtonScale.h"

using Slot = FactionPlayerProfileStatSlotController;
using Tile = FactionPlayerProfileStatTileController;

DESCRIBE(FactionPlayerProfileStatSlotController) { FIELDS(largeTile, largeRoot, smallTile, smallRoot, groupTitle) }
DESCRIBE(FactionPlayerProfileStatTileController)
{
    FIELDS(valueText, titleText, descText)
    OPTIONAL_FIELDS(iconImage, showDescTween, hideDescTween, pressScale, InfoShowSec)
    BUTTONS(OnClick)
}

// "14 / 120": quests of the road
static std::string DescribeRoad(const AllianceUserData& member)
{
    constexpr int kNormal = 0;
    Ptr<QuestData>& last = AllianceManager::Instance()->LastPVEQuest;
    if (!last) last = PlayerInfoScript::Progress().FindLastQuest(kNormal);
    const Ptr<QuestData> reached = QuestDataManager::GetDataWithDifficulty(member.PVE_HighestIDS.Get("normal"), kNormal);
    return (reached ? std::string(reached->LevelNo()) : "-") + " / " + (last ? std::string(last->LevelNo()) : "-");
}

void Slot::Populate(const std::string& title, const Ptr<AllianceUserData>& data, bool isSmall)
{
    const bool isOwn = data->Id == PlayerInfoScript::Player().ID;
    const int superstars = isOwn ? PlayerInfoScript::Resources().Wrestlers.Count() : data->RosterCount;
    const Ref<SceneObject>& root = isSmall ? smallRoot : largeRoot;
    Write(groupTitle, title);
    Switch(smallRoot, isSmall);
    Switch(largeRoot, !isSmall);
    Empty(root);
    const auto add = [&](const std::string& key, const std::string& value) {
        Instantiate(isSmall ? smallTile : largeTile, root)
            ->GetComponent<Tile>()
            ->Populate(ZQXLocalization::Get(key), value, ZQXLocalization::Get(key + "_DESC"));
    };
    add("!!STATS_PVE_PROGRESS", DescribeRoad(*data));
    add("!!STATS_ROSTER", Grouped(superstars));
    add("!!STATS_HIGH_NOTORIETY", Grouped(data->PVPHighestNotoriety));
}

void Tile::Populate(const std::string& title, const std::string& value, const std::string& desc, const Ptr<Sprite>& icon)
{
    if (!title.empty()) Write(titleText, title);
    if (!value.empty()) Write(valueText, value);
    Write(descText, desc);
    if (pressScale) pressScale->SetComponentEnabled(!desc.empty());
    Switch(iconImage, bool(icon));
    if (icon && iconImage) iconImage->SetSprite(icon);
}

void Tile::OnClick()
{
    if (descText->GetText().empty() || std::exchange(mInfoShowing, true)) return;
    StartRoutine(Explain());
}

Routine Tile::Explain()
{
    co_await PlayToEnd(showDescTween);
    co_await Seconds(InfoShowSec);
    co_await PlayToEnd(hideDescTween);
    mInfoShowing = false;
}
