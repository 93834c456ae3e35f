#include "events/contests/ContestPictures.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "events/contests/RBEPointMethodData.h"
#include "gacha/GrabBagData.h"
#include "items/CurrencyData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"

using ContestPictures::TaskImageType;

bool ContestPictures::Load(const std::string& path, const Ref<Image>& image)
{
    if (path.empty() || path.back() == '/') return false;
    if (image) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
    return true;
}

void ContestPictures::Show(const std::string& path, const Ref<Image>& image, Ptr<Sprite>& ofTemplate)
{
    if (!image) return;
    if (!ofTemplate) ofTemplate = image->GetSprite();
    if (!Load(path, image)) image->SetSprite(ofTemplate);
}

// ---- Tasks

static std::string DefaultOf(TaskImageType type)
{
    return std::string(ContestPictures::TASK_IMAGE_PREFIX) + ":" + std::to_string(int(type));
}

// The kind of task, and which of its two targets it shows: 0 for none.
static constexpr struct Kind {
    MissionType task;
    TaskImageType type;
    int target;
} kKinds[] = {
    {MissionType::SS_Levelup, TaskImageType::LEVELUP_SS, 2},
    {MissionType::Talent, TaskImageType::LEVELUP_SS, 2},
    {MissionType::Rarity, TaskImageType::LEVELUP_SS, 2},
    {MissionType::Moves, TaskImageType::LEVELUP_ABL, 2},
    {MissionType::Moves_Levelup, TaskImageType::LEVELUP_ABL, 2},
    {MissionType::FactionHelp, TaskImageType::FACTION, 0},
    {MissionType::FactionXP, TaskImageType::FACTION, 0},
    {MissionType::FactionFeudBrawlComplete, TaskImageType::FF, 0},
    {MissionType::CollectStars, TaskImageType::PVE, 2},
    {MissionType::ExpendItem, TaskImageType::EXPEND, 1},
    {MissionType::OpenItem, TaskImageType::OPEN_GRABBAG, 1},
    {MissionType::ObtainItem, TaskImageType::OBTAIN, 1},
    {MissionType::PlayerXP, TaskImageType::PLAYER_XP, 0},
    {MissionType::GB, TaskImageType::GB, 0},
    {MissionType::Invasion, TaskImageType::INVASION, 0},
};

// Where a victory has to take place.
static constexpr struct Place {
    std::string_view name;
    TaskImageType type;
} kPlaces[] = {{"quest", TaskImageType::PVE}, {"league", TaskImageType::PVE}, {"pvp", TaskImageType::PVP}, {"versus", TaskImageType::PVP},
    {"gb", TaskImageType::GB}, {"ff", TaskImageType::FF}, {"invasion", TaskImageType::INVASION}};

static std::string PortraitOf(const SSGroupData& group)
{
    return SharedSpritesHolder::GetODLWrestlerPortraitSpriteName(group.PortraitTexture());
}

// The face of a superstar or a group; else an item; else none.
static std::string PictureOfTarget(const std::string& target)
{
    const size_t colon = target.find(':');
    const std::string metric = colon == target.npos ? "" : target.substr(0, colon);
    const std::string id = Split(colon == target.npos ? target : target.substr(colon + 1), ':')[0];
    if (const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(id)) return PortraitOf(*group);
    if (const Ptr<EraAndStableData> era = EraAndStableDataManager::Instance().GetData(id))
        return ReplaceAll(std::string(era->LogoTexture()), "UI/Wrestlers/", "UI/WrestlersPortrait/");
    if (const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(id); superstar && superstar->SSGroup())
        return PortraitOf(*superstar->SSGroup());

    const bool isAny = metric != "poster_color" && metric != "token" && metric != "currency" && metric != "grabbag" && metric != "poster";
    const auto is = [&](std::string_view kind) { return isAny || metric == kind; };
    const bool isItem = (is("poster_color") && id.starts_with("TP_Color_")) ||
                        (is("token") && TokenDataManager::Instance().ContainsKey(id)) ||
                        (is("currency") && CurrencyDataManager::Instance().ContainsKey(id)) ||
                        (is("grabbag") && GrabBagDataManager::Instance().ContainsKey(id)) ||
                        (is("poster") && PosterDataManager::Instance().ContainsKey(id));
    return isItem ? std::string(ContestPictures::ITEM_PREFIX) + id : "";
}
static std::string PictureOf(const std::string& target, TaskImageType type)
{
    const std::string own = target.empty() ? "" : PictureOfTarget(target);
    return own.empty() ? DefaultOf(type) : own;
}

static std::string PictureOfCrates(const RBEPointMethodData& task)
{
    const std::string& target = task.CompletionType1.empty() ? task.CompletionType2 : task.CompletionType1;
    const List<std::string> parts = Split(target, ':');
    if (parts.size() < 2) return DefaultOf(TaskImageType::COLLECT);
    if (parts[0] == "quest" || (parts[0] == "book" && !task.CompletionType1.empty())) return DefaultOf(TaskImageType::PVE);
    const bool isVersus = !task.CompletionType1.empty() && (parts[0] == "pvp" || parts[0] == "versus");
    return DefaultOf(isVersus ? TaskImageType::PVP : TaskImageType::COLLECT);
}

static std::string PictureOfMatches(const RBEPointMethodData& task, TaskImageType type)
{
    if (!task.CompletionType2.empty()) return PictureOf(task.CompletionType2, type);
    if (task.CompletionType1.empty()) return DefaultOf(type);
    const List<std::string> parts = Split(task.CompletionType1, ':');
    if (parts[0].empty()) return DefaultOf(TaskImageType::PVE);
    if (parts[0] == "difficulty") return DefaultOf(type == TaskImageType::BATTLE ? TaskImageType::PVE : type);
    if (parts[0] == "group") return PictureOf(parts.size() > 1 ? parts[1] : "", type);
    for (const Place& place : kPlaces)
        if (parts[0] == place.name) return DefaultOf(place.type);
    return DefaultOf(type);
}

static TaskImageType TypeOfMatches(MissionType task)
{
    return task == MissionType::WinBossBattle             ? TaskImageType::WIN_BOSS_BATTLE
           : task == MissionType::BossBattle              ? TaskImageType::BOSS_BATTLE
           : task == MissionType::ParticipateScoutMission ? TaskImageType::PARTICIPATE_SCOUT_MISSION
                                                          : TaskImageType::BATTLE;
}

std::string ContestPictures::GetImageLink(const Ptr<RBEPointMethodData>& task, bool useDefault)
{
    if (!task) return {};
    const MissionType type = task->CompletionType;
    for (const Kind& kind : kKinds) {
        if (kind.task != type) continue;
        return useDefault || kind.target == 0 ? DefaultOf(kind.type)
                                              : PictureOf(kind.target == 1 ? task->CompletionType1 : task->CompletionType2, kind.type);
    }
    if (useDefault) return DefaultOf(type == MissionType::CollectLootCrate ? TaskImageType::COLLECT : TypeOfMatches(type));
    if (type == MissionType::CollectLootCrate) return PictureOfCrates(*task);
    if (type == MissionType::Victory || TypeOfMatches(type) != TaskImageType::BATTLE) return PictureOfMatches(*task, TypeOfMatches(type));
    return {};
}
