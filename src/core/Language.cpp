#include "core/Language.h"
#include "core/LocalizedAsset.h"
#include "data/LocalizationData.h"
#include "data/SmallTables.h"
#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/readers/Xml.h"
#include "engine/scene/Find.h"
#include "engine/scene/SendMessage.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"

namespace {
using Sheet = Map<std::string, std::string>;

constexpr const char* kLastLanguage = "Q2V_lastLanguage";

struct Languages {
    bool started = false;
    List<std::string> sheetTitles;
    List<std::string> available;
    LanguageCode device = LanguageCode::EN; // to which the game goes
    LanguageCode current = LanguageCode::N;
    Map<std::string, Sheet> sheets; // of the current language, by title
};
Languages s;

LanguageCode CodeOf(std::string_view name) { return Parse(ToUpper(name), LanguageCode::N); }
bool IsAvailable(LanguageCode code) { return s.available.Contains(NameOf(code)); }

// Players outside the test countries get these two only when the servers allow it.
LanguageCode Allowed(LanguageCode code)
{
    auto allows = [](const char* key) { return Preferences::GetText(key, "disable") == "enable"; };
    if (code == LanguageCode::KO && !allows("enable_Korean")) return LanguageCode::EN;
    if (code == LanguageCode::JA && !allows("enable_Japanese")) return LanguageCode::EN;
    return code;
}

std::string SheetContents(const std::string& title)
{
    std::string name = NameOf(s.current) + "_" + title, text;
    if (Ptr<LocalizationData> row = LocalizationDataManager::Instance().GetData(name)) return std::string(row->Value);
    Content::Read("Languages/" + name, ".xml", text);
    return text;
}

Sheet ReadSheet(const std::string& title)
{
    Sheet sheet;
    std::string text = SheetContents(title);
    if (text.empty()) return sheet;
    try {
        auto read = [&sheet](auto& self, const XmlElement& element) -> void {
            if (element.name == "entry" && !element.attributes.empty()) {
                std::string value(Trim(element.text));
                // Written twice escaped where the sheet was exported as a text.
                for (auto [escaped, plain] : {std::pair{"&apos;", "'"}, {"&quot;", "\""}, {"&gt;", ">"}, {"&lt;", "<"}, {"&amp;", "&"}})
                    if (value.find('&') != value.npos) value = ReplaceAll(value, escaped, plain);
                sheet.Set(element.attributes[0].second, std::move(value));
            }
            for (const XmlElement& child : element.children) self(self, child);
        };
        read(read, ParseXml(text));
    } catch (const std::exception& error) {
        LogWarning("texts of " + NameOf(s.current) + "_" + title + " cannot be read: " + error.what());
    }
    return sheet;
}

void Switch()
{
    LanguageCode language = s.device;
    if (language == LanguageCode::JA && !LiveOpsSettingsDataManager::IsEnableJA()) language = LanguageCode::EN;
    if (language == LanguageCode::KO && !LiveOpsSettingsDataManager::IsEnableKO()) language = LanguageCode::EN;
    Preferences::SetText(kLastLanguage, NameOf(language));
    s.current = language;
    s.sheets.clear();
    for (const std::string& title : s.sheetTitles) s.sheets.Set(title, ReadSheet(title));
    for (const Ref<LocalizedAsset>& asset : FindEvery<LocalizedAsset>()) asset->LocalizeAsset();
    SendMessageToAll("ChangedLanguage", language);
}

void Start()
{
    if (s.started) return;
    s.started = true;
    std::string text;
    Content::Read("Languages/LocalizationSettings", ".json", text);
    Value settings = Json::Parse(text);
    if (!settings.IsMap() || !settings.Find("sheetTitles")) {
        LogError("Languages/LocalizationSettings is missing: the game has no texts");
        return;
    }
    for (const Value& title : settings["sheetTitles"].List()) s.sheetTitles.Add(title.Text());
    Language::LoadAvailableLanguages();

    const Value* code = settings.Find("defaultLangCode");
    LanguageCode system = Language::GetSystemLang(), chosen = code ? CodeOf(code->Text()) : LanguageCode::N;
    std::string last = Preferences::GetText(kLastLanguage);
    const Value* usesSystem = settings.Find("useSystemLanguagePerDefault");
    if (!last.empty() && s.available.Contains(last) && last == NameOf(system)) chosen = system;
    else if (usesSystem && usesSystem->Bool()) {
        if (IsAvailable(system)) chosen = system;
        else if (system == LanguageCode::EN && IsAvailable(LanguageCode::EN_GB)) chosen = LanguageCode::EN_GB;
        else if (system == LanguageCode::PT && IsAvailable(LanguageCode::PT_BR)) chosen = LanguageCode::PT_BR;
    }
    s.device = Allowed(chosen);
    Language::SwitchLanguage(chosen);
}
}

std::string Language::Get(std::string_view key)
{
    Start();
    return s.sheetTitles.empty() ? std::string() : Get(key, s.sheetTitles[0]);
}

std::string Language::Get(std::string_view key, std::string_view sheetTitle)
{
    Start();
    const Sheet* sheet = s.sheets.Find(sheetTitle);
    if (!sheet) return {};
    if (const std::string* text = sheet->Find(key)) return *text;
    LocalizationDataManager& table = LocalizationDataManager::Instance();
    std::string other = key.starts_with("!!") ? table.GetKeyFromID(key) : std::string(key);
    Ptr<LocalizationData> row = table.GetData(other);
    return row ? std::string(row->Value) : other;
}

bool Language::Has(std::string_view key)
{
    Start();
    return !s.sheetTitles.empty() && Has(key, s.sheetTitles[0]);
}
bool Language::Has(std::string_view key, std::string_view sheetTitle)
{
    Start();
    const Sheet* sheet = s.sheets.Find(sheetTitle);
    return sheet && sheet->Contains(key);
}

Ptr<Asset> Language::GetAsset(std::string_view className, std::string_view name)
{
    Start();
    return Content::Find(className, "Languages/Assets/" + NameOf(s.current) + "/" + std::string(name));
}

LanguageCode Language::CurrentLanguage()
{
    Start();
    return s.current;
}
const List<std::string>& Language::GetLanguages()
{
    Start();
    return s.available;
}
LanguageCode Language::GetDeviceLanguageCache()
{
    Start();
    return s.device;
}
void Language::SetDeviceLanguageCache(LanguageCode code)
{
    Start();
    s.device = code;
}

void Language::LoadAvailableLanguages()
{
    Start();
    s.available.clear();
    for (LanguageCode code : All<LanguageCode>())
        if (!s.sheetTitles.empty() && Content::Exists("Languages/" + NameOf(code) + "_" + s.sheetTitles[0], ".xml")) s.available.Add(NameOf(code));
}

bool Language::SwitchLanguage(LanguageCode code)
{
    Start();
    bool available = IsAvailable(code);
    if (available || (s.current == LanguageCode::N && !s.available.empty())) Switch();
    return available;
}
bool Language::SwitchLanguage(std::string_view name) { return SwitchLanguage(CodeOf(name)); }
void Language::ReloadLanguage()
{
    Start();
    Switch();
}

LanguageCode Language::GetSystemLang()
{
    using enum LanguageCode;
    static constexpr LanguageCode kCodes[] = {AF, AR, EU, BE, BG, CA, ZH, CS, DA, NL, EN, ET, FO, FI, FR, DE, EL, HE, HU, IS, IN, IT, JA, KO, LV,
                                              LT, NO, PL, PT, RO, RU, SH, SK, SL, ES, SV, TH, TR, UK, VI}; // by SystemLanguage
    size_t number = size_t(Device::Facts().language);
    return number < std::size(kCodes) ? kCodes[number] : N;
}

std::string Language::GetLocaleForPushNotify()
{
    static const Map<std::string, std::string> kLocales = {{"de", "de_DE"}, {"en", "en_US"}, {"es", "es_ES"}, {"fr", "fr_FR"}, {"it", "it_IT"},
                                                           {"ja", "ja_JP"}, {"ko", "ko_KP"}, {"pt", "pt_BR"}, {"ru", "ru_RU"}, {"nl", "nl_NL"}};
    return kLocales.Get(ToLower(NameOf(GetSystemLang())), "en_US");
}

void Language::Restart() { s = {}; }
