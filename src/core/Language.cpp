#include "core/Language.h"

#include "core/LocalizationSettings.h"
#include "core/LocalizedAsset.h"
#include "data/LiveOpsSettingsData.h"
#include "data/LocalizationData.h"
#include "engine/assets/Content.h"
#include "engine/core/Log.h"
#include "engine/core/readers/Xml.h"
#include "engine/core/Text.h"
#include "engine/scene/Find.h"
#include "engine/scene/SendMessage.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"

namespace {
using Sheet = Map<std::string, std::string>;

constexpr const char* kLastLanguage = "Q2V_lastLanguage";

struct State {
    bool started = false;
    List<std::string> sheetTitles;
    List<std::string> available;
    LanguageCode device = LanguageCode::EN; // every switch goes to this one
    LanguageCode current = LanguageCode::N;
    Map<std::string, Sheet> sheets; // of the current language, by title
};
State s_state;

bool IsAvailable(LanguageCode code) { return s_state.available.Contains(NameOf(code)); }

// Korean and Japanese are off until start-up has stored that the live settings allow them.
LanguageCode Allowed(LanguageCode code)
{
    auto allows = [](const char* key) { return Preferences::GetText(key, "disable") == "enable"; };
    if (code == LanguageCode::KO && !allows("enable_Korean")) return LanguageCode::EN;
    if (code == LanguageCode::JA && !allows("enable_Japanese")) return LanguageCode::EN;
    return code;
}

std::string SheetContents(const std::string& title)
{
    const std::string name = NameOf(s_state.current) + "_" + title;
    if (Ptr<const LocalizationData> row = LocalizationDataManager::Instance().GetData(name)) return std::string(row->XMLString());
    std::string text;
    Content::Read("Languages/" + name, ".xml", text);
    return text;
}

// Sheets that were exported as a text are escaped twice.
std::string Unescape(std::string text)
{
    static constexpr std::pair<std::string_view, std::string_view> kEscapes[] = {
        {"&apos;", "'"}, {"&quot;", "\""}, {"&gt;", ">"}, {"&lt;", "<"}, {"&amp;", "&"}};
    if (text.find('&') == text.npos) return text;
    for (const auto& [escaped, plain] : kEscapes) text = ReplaceAll(text, escaped, plain);
    return text;
}

void ReadEntries(const XmlElement& element, Sheet& sheet)
{
    if (element.name == "entry" && !element.attributes.empty())
        sheet.Set(element.attributes[0].second, Unescape(std::string(Trim(element.text))));
    for (const XmlElement& child : element.children) ReadEntries(child, sheet);
}

// A sheet that cannot be read stays empty, so that the others can still be used.
Sheet ReadSheet(const std::string& title)
{
    Sheet sheet;
    try {
        if (const std::string text = SheetContents(title); !text.empty()) ReadEntries(ParseXml(text), sheet);
    } catch (const FormatError& error) {
        LogWarning("The texts of " + NameOf(s_state.current) + "_" + title + " cannot be read: " + error.what());
    }
    return sheet;
}

// The device's language, unless the live settings have switched it off.
LanguageCode AllowedLanguage()
{
    if (s_state.device == LanguageCode::JA && !LiveOpsSettingsDataManager::IsEnableJA()) return LanguageCode::EN;
    if (s_state.device == LanguageCode::KO && !LiveOpsSettingsDataManager::IsEnableKO()) return LanguageCode::EN;
    return s_state.device;
}

void Switch()
{
    const LanguageCode language = AllowedLanguage();
    Preferences::SetText(kLastLanguage, NameOf(language));
    s_state.current = language;
    s_state.sheets.clear();
    for (const std::string& title : s_state.sheetTitles) s_state.sheets.Set(title, ReadSheet(title));
    for (const Ref<LocalizedAsset>& asset : FindEvery<LocalizedAsset>()) asset->LocalizeAsset();
    SendMessageToAll("ChangedLanguage", language);
}

LanguageCode ChooseLanguage(const LocalizationSettings& settings)
{
    using enum LanguageCode;
    const LanguageCode system = Language::GetSystemLang();
    if (IsAvailable(system) && Preferences::GetText(kLastLanguage) == NameOf(system)) return system;
    if (settings.useSystemLanguagePerDefault) {
        if (IsAvailable(system)) return system;
        if (system == EN && IsAvailable(EN_GB)) return EN_GB;
        if (system == PT && IsAvailable(PT_BR)) return PT_BR;
    }
    return LocalizationSettings::GetLanguageEnum(settings.defaultLangCode);
}

void Start()
{
    if (std::exchange(s_state.started, true)) return;
    const LocalizationSettings settings = LocalizationSettings::Load();
    s_state.sheetTitles = settings.sheetTitles;
    Language::LoadAvailableLanguages();
    const LanguageCode chosen = ChooseLanguage(settings);
    s_state.device = Allowed(chosen);
    Language::SwitchLanguage(chosen);
}
}

std::string Language::Get(std::string_view key)
{
    Start();
    return s_state.sheetTitles.empty() ? std::string() : Get(key, s_state.sheetTitles[0]);
}

std::string Language::Get(std::string_view key, std::string_view sheetTitle)
{
    Start();
    const Sheet* sheet = s_state.sheets.Find(sheetTitle);
    if (!sheet) return {};
    if (const std::string* text = sheet->Find(key)) return *text;
    LocalizationDataManager& table = LocalizationDataManager::Instance();
    const std::string tableKey = key.starts_with("!!") ? table.GetKeyFromID(key) : std::string(key);
    const Ptr<const LocalizationData> row = table.GetData(tableKey);
    return row ? std::string(row->Value) : tableKey;
}

bool Language::Has(std::string_view key)
{
    Start();
    return !s_state.sheetTitles.empty() && Has(key, s_state.sheetTitles[0]);
}

bool Language::Has(std::string_view key, std::string_view sheetTitle)
{
    Start();
    const Sheet* sheet = s_state.sheets.Find(sheetTitle);
    return sheet && sheet->Contains(key);
}

Ptr<Asset> Language::GetAsset(std::string_view className, std::string_view name)
{
    Start();
    return Content::Find(className, "Languages/Assets/" + NameOf(s_state.current) + "/" + std::string(name));
}

std::string Language::WriteNumber(std::string number)
{
    using enum LanguageCode;
    const LanguageCode language = CurrentLanguage();
    constexpr LanguageCode kWithPoints[] = {DE, ES, IT, NL, PT, RU};
    if (language != FR && std::ranges::find(kWithPoints, language) == std::end(kWithPoints)) return number;
    for (char& letter : number)
        if (letter == ',') letter = language == FR ? ' ' : '.';
        else if (letter == '.') letter = ',';
    return number;
}

LanguageCode Language::CurrentLanguage()
{
    Start();
    return s_state.current;
}

const List<std::string>& Language::GetLanguages()
{
    Start();
    return s_state.available;
}

LanguageCode Language::GetDeviceLanguageCache()
{
    Start();
    return s_state.device;
}

void Language::SetDeviceLanguageCache(LanguageCode code)
{
    Start();
    s_state.device = code;
}

void Language::LoadAvailableLanguages()
{
    Start();
    s_state.available.clear();
    for (LanguageCode code : All<LanguageCode>())
        if (!s_state.sheetTitles.empty() && Content::Exists("Languages/" + NameOf(code) + "_" + s_state.sheetTitles[0], ".xml"))
            s_state.available.Add(NameOf(code));
}

bool Language::SwitchLanguage(LanguageCode code)
{
    Start();
    bool available = IsAvailable(code);
    if (available || (s_state.current == LanguageCode::N && !s_state.available.empty())) Switch();
    return available;
}

bool Language::SwitchLanguage(std::string_view name) { return SwitchLanguage(LocalizationSettings::GetLanguageEnum(name)); }
void Language::FollowSettings()
{
    if (s_state.started && AllowedLanguage() != s_state.current) Switch();
}

void Language::ReloadLanguage()
{
    Start();
    Switch();
}

LanguageCode Language::GetSystemLang()
{
    using enum LanguageCode;
    // By SystemLanguage. Basque, Faroese and Latvian have always been reported as BA, FA and LA, which are not their ISO codes.
    static constexpr LanguageCode kCodes[] = {AF, AR, BA, BE, BG, CA, ZH, CS, DA, NL, EN, ET, FA, FI, FR, DE, EL, HE, HU, IS, IN, IT, JA,
        KO, LA, LT, NO, PL, PT, RO, RU, SH, SK, SL, ES, SV, TH, TR, UK, VI};
    size_t number = size_t(Device::Facts().language);
    return number < std::size(kCodes) ? kCodes[number] : N;
}

std::string Language::GetLocaleForPushNotify()
{
    static const Map<std::string, std::string> kLocales = {{"de", "de_DE"}, {"en", "en_US"}, {"es", "es_ES"}, {"fr", "fr_FR"},
        {"it", "it_IT"}, {"ja", "ja_JP"}, {"ko", "ko_KP"}, {"pt", "pt_BR"}, {"ru", "ru_RU"}, {"nl", "nl_NL"}};
    return kLocales.Get(ToLower(NameOf(GetSystemLang())), "en_US");
}

void Language::Restart() { s_state = {}; }
