#include "sdk/messages/Frequency.h"

#include "engine/system/App.h"
#include "sdk/core/NorvaneSdkPackage.h"

Frequency::Frequency(List<FrequencyOption> options, FrequencyOperator op) : m_options(std::move(options)), m_operator(op)
{
    for (const FrequencyOption& option : m_options)
        if (option.unit >= FrequencyUnit::SECOND && option.unit <= FrequencyUnit::MONTH) m_windows.Add({option}); // others limit nothing
}

Frequency Frequency::Read(const Value& item)
{
    const auto text = [](const Value& from, std::string_view key) {
        const Value* value = from.Find(key);
        return value ? value->To<std::string>() : std::string();
    };
    List<FrequencyOption> options;
    if (const Value* list = item.Find("freqOptions"); list && list->IsList())
        for (const Value& record : list->List()) {
            const Value* impressions = record.Find("impressions");
            const auto unit = Parse<FrequencyUnit>(text(record, "unit"), EnumText::OrDigits);
            if (!unit || !impressions || impressions->IsNull() || impressions->To<int>() < 0)
                throw ArgumentError("an option that says no frequency");
            const Value* period = record.Find("period");
            options.Add({impressions->To<int>(), *unit, period ? std::max(period->To<int>(), 0) : 0});
        }
    return Frequency(std::move(options), Parse(text(item, "freqOperator"), FrequencyOperator::AND, EnumText::OrDigits));
}

// Beyond the calendar means for ever.
static DateTime EndOf(const FrequencyOption& option, DateTime start)
{
    try {
        switch (option.unit) {
        case FrequencyUnit::SECOND: return start.AddSeconds(option.period);
        case FrequencyUnit::MINUTE: return start.AddMinutes(option.period);
        case FrequencyUnit::HOUR: return start.AddHours(option.period);
        case FrequencyUnit::DAY: return start.AddDays(option.period);
        case FrequencyUnit::WEEK: return start.AddDays(7. * option.period);
        case FrequencyUnit::MONTH: return start.AddMonths(option.period);
        default: throw ArgumentError("Not supported FrequencyUnit: " + NameOf(option.unit));
        }
    } catch (const OverflowError&) {
        return DateTime::Max();
    }
}

void Frequency::AddImpression(DateTime now)
{
    m_total++;
    m_session++;
    for (FrequencyWindow& window : m_windows) {
        if (window.end.IsSet() && now <= window.end) window.impressions++;
        else window = {window.option, now, EndOf(window.option, now), 1};
    }
}

bool Frequency::Allows(const FrequencyOption& option, DateTime now) const
{
    if (option.unit == FrequencyUnit::TOTAL) return m_total < option.impressions;
    if (option.unit == FrequencyUnit::SESSION) return m_session < option.impressions;
    const auto window = std::ranges::find(m_windows, option, &FrequencyWindow::option);
    return window == m_windows.end() || !window->end.IsSet() || now > window->end || window->impressions < option.impressions;
}

bool Frequency::CanDisplay(DateTime now) const
{
    const auto allows = [&](const FrequencyOption& option) { return Allows(option, now); };
    return m_operator == FrequencyOperator::AND ? std::ranges::all_of(m_options, allows) : std::ranges::any_of(m_options, allows);
}

List<FrequencyUnit> Frequency::UnitsUnfulfilled(DateTime now) const
{
    List<FrequencyUnit> units;
    for (const FrequencyOption& option : m_options)
        if (!Allows(option, now) && !units.Contains(option.unit)) units.Add(option.unit);
    return units;
}

void Frequency::MergeState(const Frequency& earlier)
{
    for (const FrequencyWindow& kept : earlier.m_windows)
        for (FrequencyWindow& window : m_windows)
            if (window.option == kept.option) {
                window = kept;
                break;
            }
    m_total = earlier.m_total;
    m_session = earlier.m_session;
}

Value Frequency::WriteState() const
{
    const auto seconds = [](DateTime date) { return date.IsSet() ? date.ToUnix() : 0; };
    ValueList windows;
    for (const FrequencyWindow& window : m_windows)
        windows.push_back(
            ValueMap{{"startJson", seconds(window.start)}, {"endJson", seconds(window.end)}, {"totalImpressions", window.impressions},
                {"frequencyOption",
                    ValueMap{{"Impressions", window.option.impressions}, {"Unit", window.option.unit}, {"Period", window.option.period}}}});
    return ValueMap{{"totalImpressions", m_total}, {"windows", std::move(windows)}};
}

Frequency Frequency::FromState(const Value& kept)
{
    Frequency earlier;
    earlier.m_total = kept["totalImpressions"].To<int>();
    const auto date = [](const Value& record, std::string_view key) {
        const Value* seconds = record.Find(key);
        const int64_t unix = seconds ? seconds->To<int64_t>() : 0;
        return unix ? DateTime::FromUnix(unix) : DateTime();
    };
    for (const Value& record : kept["windows"].List()) {
        const Value& option = record["frequencyOption"];
        earlier.m_windows.Add({{option["Impressions"].To<int>(), FrequencyUnit(option["Unit"].To<int>()), option["Period"].To<int>()},
            date(record, "startJson"), date(record, "endJson"), record["totalImpressions"].To<int>()});
    }
    return earlier;
}

namespace {
class FrequencyCappingPackage : public GenericSdkPackageSetup {
public:
    FrequencyCappingPackage() : GenericSdkPackageSetup({90, "com.norvane.sdk.frequencycapping", "frequencycapping", "1.2.0"}) {}
    void Init() override {}
};
}

static const bool s_registered =
    App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<FrequencyCappingPackage>()); });
