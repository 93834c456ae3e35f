#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

#include <string>

class Image;
class RBEPointMethodData;
class Sprite;

// The pictures of contests and of their tasks.
namespace ContestPictures {

// Tasks whose target has no picture of its own get one for their kind.
ENUM(TaskImageType, PVE = 0, PVP, BATTLE, OPEN_GRABBAG, FF, EXPEND, COLLECT, OBTAIN, FACTION, LEVELUP_ABL, PLAYER_XP, LEVELUP_SS, GB,
    INVASION, WIN_BOSS_BATTLE, BOSS_BATTLE, PARTICIPATE_SCOUT_MISSION)
constexpr std::string_view TASK_IMAGE_PREFIX = "task_image_default", ITEM_PREFIX = "item_id:";

// From the tables: false when they name none, and the image stays as it is.
bool Load(const std::string& path, const Ref<Image>& image);

// For an image that shows one contest after the other: those without a picture get the template's, which is kept in `ofTemplate`.
void Show(const std::string& path, const Ref<Image>& image, Ptr<Sprite>& ofTemplate);

// A path, "item_id:" and an item's id, or "task_image_default:" and the number of a kind; empty for tasks without a picture.
std::string GetImageLink(const Ptr<RBEPointMethodData>& task, bool useDefault);

} // namespace ContestPictures
