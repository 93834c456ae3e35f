#pragma once
#include "gacha/loot/GachaRewardTileData.h"

enum class GachaSummaryCategory : int;

// A row in the summary of a pull: a heading or some rewards.
class GachaTileData_R54 : public MultiViewScrollerData {
public:
    GachaTileData_R54(GachaSummaryCategory category, std::string title)
        : title(std::move(title)), category(category), layout(GachaRewardLayout::Header)
    {
    }
    GachaTileData_R54(GachaSummaryCategory category, List<Ptr<RewardEntry>> rewards)
        : category(category), rewardEntries(std::move(rewards)), layout(GachaRewardLayout::Cell)
    {
    }
    std::string GetPrefabName() const override;

    std::string title;
    GachaSummaryCategory category;
    List<Ptr<RewardEntry>> rewardEntries;
    GachaRewardLayout layout;
};
