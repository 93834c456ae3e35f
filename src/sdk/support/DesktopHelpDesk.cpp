// A desktop has no library of the help desk. Its pages open in the player's browser instead; they know of no tickets, so nobody is
// waiting for an answer there.
#include "engine/core/Json.h"
#include "engine/core/Uri.h"
#include "engine/system/Device.h"
#include "engine/system/NativeLayer.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"

static std::string s_language; // none chosen: the game's
static std::string s_userId;

static void Tell(const char* event, ValueMap data = {})
{
    NativeLayer::Send("Helpshift", "HandleHelpshiftEvent", Json::Write(ValueMap{{"event", event}, {"data", Value(std::move(data))}}));
}

static std::string Language()
{
    const std::string& locale = NorvaneServiceFactory::GetService<GameLocaleProvider>()->GameLocale;
    return !s_language.empty() ? s_language : locale.empty() ? "en" : locale.substr(0, 2);
}

static std::string AddressOf(const std::string& kind, const std::string& id)
{
    const Value config = SdkFiles::ReadShipped("Norvane/HelpshiftConfig");
    const auto setting = [&](std::string_view key) {
        const Value* value = config.IsMap() ? config.Find(key) : nullptr;
        return value ? EscapeUri(value->To<std::string>()) : std::string();
    };
    const std::string language = Language();
    if (const std::string product = setting("HelpshiftProductName"); !product.empty())
        return "hc/" + language + "/" + product + "/" + (id.empty() ? "" : kind + "/" + EscapeUri(id));
    return "customer-support/?userId=" + EscapeUri(s_userId) + "&appId=" + setting("HelpshiftWebAppId") + "&lang=" + language +
           (id.empty() ? "" : "&" + kind + "Id=" + EscapeUri(id));
}

static NativeLayer::Answer Opens(const char* kind)
{
    return [kind](const ValueList& arguments) {
        const std::string id = arguments[0].IsText() ? arguments[0].Text() : "";
        const std::string page = SdkFiles::SupportPage(AddressOf(kind, id));
        if (!Device::OpenUrl(page)) {
            Device::ShowAlert(Language() == "de" ? "Kein Browser. Die Seite steht unter:" : "No browser. The page is at:", page, {"OK"});
            return Value(false);
        }
        Tell("helpshiftSessionStarted");
        return Value(true);
    };
}

static const bool s_registered = [] {
    static constexpr char kHelpshift[] = "Helpshift";
    const auto note = [](std::string& what, const char* key) {
        return [&what, key](const ValueList& arguments) {
            const Value* value = arguments[0].IsMap() ? arguments[0].Find(key) : &arguments[0];
            what = value ? value->To<std::string>() : "";
            return Value();
        };
    };
    NativeLayer::On(kHelpshift, "login", note(s_userId, "userId"));
    NativeLayer::On(kHelpshift, "logout", [](const ValueList&) {
        s_userId.clear();
        return Value();
    });
    NativeLayer::On(kHelpshift, "setSDKLanguage", note(s_language, ""));
    for (const char* screen : {"showFAQs", "showConversation"}) NativeLayer::On(kHelpshift, screen, Opens(""));
    NativeLayer::On(kHelpshift, "showSingleFAQ", Opens("faq"));
    NativeLayer::On(kHelpshift, "showFAQSection", Opens("section"));
    NativeLayer::On(kHelpshift, "requestUnreadMessageCount", [](const ValueList&) {
        Tell("receivedUnreadMessageCount", {{"count", 0}});
        return Value();
    });
    return NativeLayer::On(kHelpshift, "*", [](const ValueList&) { return Value(); });
}();
