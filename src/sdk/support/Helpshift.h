#pragma once
#include "engine/core/Map.h"
#include "engine/core/Value.h"
#include "engine/scene/Component.h"
#include "sdk/CustomerSupportPackage.h"

#include <set>

// What HelpshiftService::SetLanguage takes.
namespace HelpshiftLanguageCode {
// clang-format off
inline constexpr char English[] = "en", German[] = "de", Spanish[] = "es", French[] = "fr", Italian[] = "it", Russian[] = "ru",
    SimplifiedChinese[] = "zh-Hans", TraditionalChinese[] = "zh-Hant", HongKongChinese[] = "zh-HK",
    HongKongChineseTraditional[] = "zh-Hant-HK", SingaporeChinese[] = "zh-SG", SingaporeChineseTraditional[] = "zh-Hant-SG",
    Portuguese[] = "pt", Korean[] = "ko", Japanese[] = "ja", Turkish[] = "tr", Dutch[] = "nl", Czech[] = "cs", Hungarian[] = "hu",
    Indonesian[] = "id", Thai[] = "th", Slovenian[] = "sl", Vietnamese[] = "vi", Arabic[] = "ar", Polish[] = "pl", Norwegian[] = "no",
    Swedish[] = "sv", Finnish[] = "fi", Romanian[] = "ro", Greek[] = "el", Danish[] = "da", Malay[] = "ms",
    Hebrew[] = "iw", // the older code, which the library knows
    Slovak[] = "sk", Ukrainian[] = "uk", Catalan[] = "ca", Croatian[] = "hr", Bengali[] = "bn", Bulgarian[] = "bg", Gujarati[] = "gu",
    Hindi[] = "hi", Kannada[] = "kn", Latvian[] = "lv", Malayalam[] = "ml", Marathi[] = "mr", Punjabi[] = "pa", Persian[] = "fa",
    Tamil[] = "ta", Telugu[] = "te";
// clang-format on
}

// The help desk by Helpshift. Its own library shows the screens; it is told who the player is, and what travels with his tickets.
//
//     const auto desk = NorvaneServiceFactory::GetService<HelpshiftService>();
//     desk->AddTag("lost_bag");
//     desk->ShowFAQ("where-is-my-bag");
class HelpshiftService : public ICustomerSupportService {
public:
    HelpshiftService();

    void Init() override;
    void RegisterPushToken(const std::string& token) override;
    std::string GetPushOrigin() const override { return "helpshift"; }
    void Login(const std::string& userId) override;
    void LogOut() override;
    void ShowHelp() override { Show("showFAQs"); }
    void ShowFAQ(const std::string& faqId) { Show("showSingleFAQ", faqId); }
    void ShowFAQSection(const std::string& sectionId) { Show("showFAQSection", sectionId); }
    void StartSupportConversation() override { Show("showConversation"); }

    // What goes with each ticket.
    void AddCustomMetadata(const std::string& key, const std::string& value) override { m_customMetadata.Set(key, value); }
    void RemoveCustomMetadata(const std::string& key) { m_customMetadata.Remove(key); }
    void AddTag(const std::string& tag) { m_tags.insert(tag); }
    void RemoveTag(const std::string& tag) { m_tags.erase(tag); }
    void AddCustomField(const std::string& fieldName, const std::string& fieldType, const std::string& fieldValue);
    void RemoveCustomField(const std::string& fieldName) { m_cifs.Remove(fieldName); }
    void AddUserInfo(const std::string& userName, const std::string& userEmail); // from the next login on; empty: not told
    void SetLanguage(const std::string& languageCode);

    int GetPendingNotificationsCount() const override { return m_unreadMessageCount; }
    void GetPendingNotificationsCountAsync(Callback<int> refreshed) override; // only the last who asked hears it

    // From the library.
    void HandleHelpshiftEvent(const std::string& eventName, const Value& eventData);
    void AuthenticationFailedForUser(const std::string& reason);

private:
    void Show(const char* screen, const std::string& id = "") const;

    Value m_config; // the file's
    Map<std::string, std::string> m_customMetadata, m_userDetails;
    Map<std::string, Value> m_cifs;
    std::set<std::string> m_tags;
    Callback<int> m_onMessageCountChange;
    int m_unreadMessageCount = 0;
    bool m_isLoggedIn = false;
};

// On the object "Helpshift", to which the library sends {"event": name, "data": {...}}.
class HelpshiftEventService : public Component {
    COMPONENT(HelpshiftEventService, Component)
public:
    void HandleHelpshiftEvent(std::string json);
    void AuthenticationFailedForUser(std::string reason);
    void OnCreated() override;
};
