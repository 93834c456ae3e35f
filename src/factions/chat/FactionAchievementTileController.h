#pragma once
#include "factions/chat/FactionMessageTile.h"

class Image;
class MileStoneChatEntry;
class Text;

// A member has achieved something.
class FactionAchievementTileController : public FactionMessageTileControllerBase {
    COMPONENT(FactionAchievementTileController, FactionMessageTileControllerBase)
protected:
    void PopulateImpl() override;
    void UpdateImpl() override;

private:
    void PopulateMileStone(const MileStoneChatEntry& entry);
    void ShowPortrait(const std::string& superstarId);

    Ref<Text> userName, timeStamp, message;
    Ref<Image> msSSImage, msIcon;
};
