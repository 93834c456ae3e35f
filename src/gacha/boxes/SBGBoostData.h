#pragma once
#include "data/DataManager.h"
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Ref.h"

class Image;
class Text;
class Texture;

// Something that makes a social box better, or shuts a part of it, for a time or for some pulls. The server applies it.
class SBGBoostData {
public:
    ENUM_IN_CLASS(BoostDurationType, None = 0, Second, Pull)
    ENUM_IN_CLASS(BoostEffectType, none = 0, item_chance_improve, bonus_pull_duration, bonus_pull_number, unlock_item, boost_chance_improve,
        boost_duration_improve_perc, boost_duration_improve_abs, cash_back_on_spend, cash_back_on_pull, point_bonus, lock_item,
        ltc_grant_on_hc_pull, count)

    void Populate(const Record& record);

    std::string Name() const;
    std::string Description() const;  // with places for the values
    std::string GetDesc() const;      // with the values in them
    std::string GetIconValue() const; // "+15%"; empty for most
    void LoadBoostIcon(const Ref<Image>& image, const Ref<Text>& value, Callback<const Ptr<::Texture>&> done = nullptr) const;

    std::string ID;
    int BoostType = 0;
    std::string Texture;
    std::string mName, mDescription; // text keys
    BoostEffectType EffectType = BoostEffectType::none;
    std::string EffectParams; // "2:15"
    List<int> EffectValues;   // the same as numbers; the first one of `lock_item` is the tier that it locks
    int Duration = -1;        // seconds or pulls
    BoostDurationType DurationType = BoostDurationType::None;
};

class SBGBoostDataManager : public DataManager<SBGBoostData> {
    TABLE_MANAGER(SBGBoostDataManager)
};
