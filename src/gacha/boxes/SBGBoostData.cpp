#include "gacha/boxes/SBGBoostData.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/FactionR23Util.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Percent.h"

TABLE(SBGBoostDataManager, "db_SBGBoosts.json", TableFormat::Csv)
COLUMNS(SBGBoostData)
{
    COLUMN("BoostID", ID)
    if (const std::string type = record.Text("BoostType"); !type.empty()) BoostType = ParseNumber<int>(type);
    COLUMN("Texture", Texture)
    COLUMN("Name", mName)
    COLUMN("Description", mDescription)
    COLUMN("EffectType", EffectType, BoostEffectType::none)
    COLUMN("EffectParams", EffectParams)
    for (const std::string& part : Split(EffectParams, ':')) {
        int value = 0;
        TryParseNumber(part, value);
        EffectValues.Add(value);
    }

    float seconds = 0, pulls = 0;
    COLUMN("DurationSeconds", seconds)
    COLUMN("DurationPull", pulls)
    if (seconds > 0) {
        DurationType = BoostDurationType::Second;
        Duration = ToInt(seconds);
    } else if (pulls > 0) {
        DurationType = BoostDurationType::Pull;
        Duration = ToInt(pulls);
    }
}

// ---- What players read

using Effect = SBGBoostData::BoostEffectType;

struct EffectText {
    enum Unit { Number, Percent, Time };

    Effect effect;
    int first, second = -1; // the values that stand in the description
    int beside = -1;        // the one beside the icon
    Unit unit = Number;
};
static constexpr EffectText kEffects[] = {
    {Effect::item_chance_improve, 0, 1},
    {Effect::bonus_pull_duration, 0, 1, 1},
    {Effect::bonus_pull_number, 0, 1, 1},
    {Effect::unlock_item, 0},
    {Effect::boost_chance_improve, 0},
    {Effect::boost_duration_improve_perc, 0, -1, 0, EffectText::Percent},
    {Effect::boost_duration_improve_abs, 0, -1, 0, EffectText::Time},
    {Effect::cash_back_on_spend, 0, 1},
    {Effect::cash_back_on_pull, 0},
    {Effect::point_bonus, 0},
    {Effect::lock_item, 0},
    {Effect::ltc_grant_on_hc_pull, 1},
};
static const EffectText* FindText(Effect effect)
{
    const auto found = std::ranges::find(kEffects, effect, &EffectText::effect);
    return found == std::end(kEffects) ? nullptr : found;
}

std::string SBGBoostData::Name() const { return ZQXLocalization::Get(mName); }
std::string SBGBoostData::Description() const { return ZQXLocalization::Get(mDescription); }

std::string SBGBoostData::GetDesc() const
{
    const EffectText* text = FindText(EffectType);
    const std::string description = Description();
    if (!text || std::max(text->first, text->second) >= EffectValues.Count()) return description;
    const int first = EffectValues[size_t(text->first)];
    std::string filled;
    const bool isFilled = text->second < 0 ? TryFormat(filled, description, first)
                                           : TryFormat(filled, description, first, EffectValues[size_t(text->second)]);
    return isFilled ? filled : description;
}

std::string SBGBoostData::GetIconValue() const
{
    const EffectText* text = FindText(EffectType);
    if (!text || text->beside < 0 || text->beside >= EffectValues.Count()) return {};
    const int value = EffectValues[size_t(text->beside)];
    if (text->unit == EffectText::Time) return "+" + FactionR23Util::BuildSeasonDaysString(uint32_t(std::max(value, 0)));
    return "+" + std::to_string(value) + (text->unit == EffectText::Percent ? PercentSign() : "");
}

void SBGBoostData::LoadBoostIcon(const Ref<Image>& image, const Ref<::Text>& value, Callback<const Ptr<::Texture>&> done) const
{
    if (image) ZQXResourceManager::LoadOnDemandLooseTextureToImage(Texture, image, std::move(done));
    Write(value, GetIconValue());
}
