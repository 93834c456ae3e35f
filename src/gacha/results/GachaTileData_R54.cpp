#include "gacha/results/GachaTileData_R54.h"

#include "items/RewardEntry.h"

std::string GachaTileData_R54::GetPrefabName() const
{
    using Category = GachaSummaryCategory;
    const bool isOfShards = category == Category::NewSSShard || category == Category::OwnedSSShard;
    if (layout == GachaRewardLayout::Header)
        return isOfShards ? "frontEnd_gacha_summary_reward_sub_header_R54" : "frontEnd_gacha_summary_reward_header_R54";
    return isOfShards                        ? "frontEnd_gacha_summary_bottom_reward_cell_R54"
           : category == Category::TopReward ? "frontEnd_gacha_summary_top_reward_cell_R54"
                                             : "frontEnd_gacha_summary_middle_reward_cell_R54";
}
