#include "factions/chat/FactionAchievementTileController.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "social/MileStoneChatEntry.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(FactionAchievementTileController) { FIELDS(userName, timeStamp, message, msSSImage, msIcon) }

static Ptr<WrestlerData> FindSuperstar(const std::string& id)
{
    return WrestlerDataManager::Instance().GetData(WrestlerMappingLTSDataManager::Instance().GetShortKey(id));
}

static std::string NamesOf(const List<std::string>& superstarIds)
{
    List<std::string> names;
    for (const std::string& id : superstarIds)
        if (const Ptr<WrestlerData> superstar = FindSuperstar(id)) names.Add(superstar->Name());
    return JoinTexts(names, " and ");
}

void FactionAchievementTileController::UpdateImpl() { Write(timeStamp, data->chatInfo->GetTimeAgo()); }

// The type of a line comes from whoever wrote it; only a milestone has more to tell than its message.
void FactionAchievementTileController::PopulateImpl()
{
    userName->SetText(Text::Literal(data->chatInfo->UserName));
    message->SetText(Text::Literal(data->chatInfo->GetMessageWithPlayerBlocking()));
    Switch(msSSImage, false);
    Switch(msIcon, false);
    if (const auto entry = As<MileStoneChatEntry>(data->chatInfo)) PopulateMileStone(*entry);
}

void FactionAchievementTileController::PopulateMileStone(const MileStoneChatEntry& entry)
{
    std::string text = ZQXLocalization::Get(entry.Message);
    const auto fill = [&](std::string_view tag, const std::string& value) { text = ReplaceAll(text, tag, value); };
    if (entry.Type == ChatEntryInfo::EType::MileStone_RosterSize) {
        fill("<size>", Grouped(entry.RosterSize));
        if (const Ptr<Sprite> icon = SharedSpritesHolder::Instance()->GetFactionMileStoneSprite(entry.TextureName)) {
            msIcon->SetSprite(icon);
            Switch(msIcon, true);
        }
    } else {
        fill("<fc_name>", ZQXLocalization::Get(entry.EventName));
        fill("<fc_score>", Grouped(entry.Score));
        fill("<boss_ss_name>", NamesOf(entry.SSIDs) + " (" + ZQXLocalization::Get(entry.LevelName) + ")");
        fill("<book_name>", ZQXLocalization::Get(entry.EventName));
        fill("<player_ss_name>", NamesOf(entry.SSIDs_Player));
        ShowPortrait(entry.SSID);
    }
    fill("<player_name>", entry.UserName);
    message->SetText(Text::Literal(text));
}

void FactionAchievementTileController::ShowPortrait(const std::string& superstarId)
{
    const Ptr<WrestlerData> superstar = FindSuperstar(superstarId);
    if (!superstar) return;
    Switch(msSSImage, true);
    SharedSpritesHolder::Instance()->LoadWrestlerPortrait_R33(superstar->PortraitTexture(), msSSImage);
}
