#include "factions/invasion/map/InvasionMapUIStatisticController_R28.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static constexpr size_t kColumns = 3;

DESCRIBE(InvasionMapUIStatisticController_R28)
{
    FIELD(BG_Active).Size(kColumns);
    FIELD(BG_Inactive).Size(kColumns);
    FIELD(Info_Active).Size(kColumns);
    FIELD(Info_Inactive).Size(kColumns);
    FIELD(RankIcon).Size(kColumns);
    FIELD(RankTitle).Size(kColumns);
    FIELD(FactionName).Size(kColumns);
    FIELD(InvasionPoint).Size(kColumns);
    FIELD(MultipleValue).Size(kColumns);
}

void InvasionMapUIStatisticController_R28::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetMapDataSuccess, &InvasionMapUIStatisticController_R28::PopulateFromMap);
    Follow(this, ICMultiplayerEvent::onUpdateAllBattleMapData, &InvasionMapUIStatisticController_R28::PopulateFromMap);
    Follow(this, ICMultiplayerEvent::onEndInvasionBattle, &InvasionMapUIStatisticController_R28::OnUpdatePointAndRank);
}

void InvasionMapUIStatisticController_R28::OnUpdatePointAndRank(const Ptr<InvasionMapBattleSlotData_R28>&)
{
    PlayerInfoScript::Instance()->invasionMapData_R28->CalculateRankValue();
    PopulateFromMap();
}

void InvasionMapUIStatisticController_R28::PopulateFromMap()
{
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    for (size_t column = 0; column < kColumns; ++column)
        if (const Ptr<InvasionTeamData_R28> team = map->ListInvasionTeamData_R28.Get(int(column) + 1); team && !team->TeamId.empty())
            Fill(*team, column);
        else SetPresent(column, false);
    isPopulateStatisticDone = true;
}

void InvasionMapUIStatisticController_R28::Populate(const List<Ptr<InvasionTeamData_R28>>& teams)
{
    for (size_t column = 0; column < kColumns; ++column) SetPresent(column, false);
    for (const Ptr<InvasionTeamData_R28>& team : teams)
        if (const int position = team->team_position_rotate; position >= 1 && position <= int(kColumns)) Fill(*team, size_t(position - 1));
}

void InvasionMapUIStatisticController_R28::SetPresent(size_t column, bool isPresent)
{
    Switch(BG_Active[column], isPresent);
    Switch(Info_Active[column], isPresent);
    Switch(BG_Inactive[column], !isPresent);
    Switch(Info_Inactive[column], !isPresent);
}

void InvasionMapUIStatisticController_R28::Fill(const InvasionTeamData_R28& team, size_t column)
{
    const int rank = team.invasionRank;
    const Ptr<Sprite> icon = SharedSpritesHolder_R28::Instance()->GetInvasionRank(rank);
    SetPresent(column, true);
    Switch(RankIcon[column], bool(icon));
    RankIcon[column]->SetSprite(icon);
    Write(RankTitle[column], rank >= 1 && rank <= 3 ? FactionInvasionManager_R28::GetNameOfInvasionRank(InvasionRank(rank - 1)) : "");
    Write(FactionName[column], Text::Literal(ShortenName(team.factionName)));
    Write(InvasionPoint[column], Grouped(team.invasionPoint));
    Write(MultipleValue[column], Grouped(team.MultipleValue));
}

// Between words if it can be.
std::string InvasionMapUIStatisticController_R28::ShortenName(const std::string& name)
{
    constexpr int kFits = 9, kCut = 8, kWords = 7;
    if (TextLength(name) <= kFits) return name;
    if (name.starts_with("The ")) return ShortenName(name.substr(4)); // half of all begin so
    const List<std::string> words = Split(name, ' ');
    const auto cut = [](const std::string& word) { return CutText(word, kCut); };
    if (words.size() == 1) return cut(name) + "...";
    std::string shown;
    int length = 0;
    for (const std::string& word : words) {
        if (length + TextLength(word) > kWords) {
            if (shown.empty()) shown = cut(word);
            break;
        }
        shown += word + " ";
        length += TextLength(word) + 1;
    }
    return shown + "...";
}
