#pragma once
#include "engine/core/Callback.h"
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"

#include <optional>
#include <string>

// The services of others that a phone offers to the game. None exists on a desktop, so each answers from the fields beside
// its operations; tests set them. An answer always comes in a later frame, never inside the call, and every call is logged.

// What a service says of a login.
struct AccountAnswer {
    bool success = false;
    std::string error = {};
    std::string userId = {}, email = {}, name = {};
    std::string token = {};         // lets the game's server act for the player there
    std::string identityToken = {}; // only proves who the player is
};

// A login with an account elsewhere.
struct AccountLogin {
    using Answer = AccountAnswer;
    // The errors that the game can explain to the player.
    static constexpr const char* kNoNetwork = "net::ERR_INTERNET_DISCONNECTED";
    static constexpr const char* kUnavailable = "this device does not have the service";

    explicit AccountLogin(std::string name) : service(std::move(name)) {}
    void Start(Callback<> done); // some services want it before anything else
    bool IsStarted() const { return m_started; }
    void LogIn(const List<std::string>& permissions, Callback<Answer> done);
    void LogOut(Callback<> done = nullptr);
    void RequestProfile(const std::string& query, Callback<Answer> done);    // of whoever is logged in
    const Answer* Current() const { return m_loggedIn ? &answer : nullptr; } // none when nobody is logged in

    std::string service;
    Answer answer = {.error = kUnavailable};
    bool starts = true; // or never answers its start

private:
    bool m_started = false, m_loggedIn = false;
};

// Achievements and leaderboards of the system.
struct PlatformGames {
    void Authenticate(Callback<bool> done);
    bool IsAuthenticated() const { return m_authenticated; }
    void ShowAchievements();
    void ReportProgress(std::string_view achievement, double percent, Callback<bool> done);
    void ReportScore(std::string_view board, int64_t score, Callback<bool> done);

    std::string userId;  // nobody, unless a test names somebody
    bool answers = true; // or leaves an authentication open for ever
    Map<std::string, double> progress;

private:
    bool m_authenticated = false;
};

ENUM(StoreReviewError, NoError = 0, ErrorRequestFailed, ErrorLaunchFailed)

// Asks the player for a review in the store.
struct StoreReview {
    void Request(Callback<StoreReviewError> done);
    void Launch(Callback<StoreReviewError> done);

    StoreReviewError answer = StoreReviewError::NoError;
};

ENUM(PurchaseResult, Canceled = 0, Failure, Succeeded)

// Purchases with real money. Here everything is for sale and costs nothing. A purchase stays on the disk until it has been
// credited, so that none is lost when the game ends in between.
struct PurchaseStore {
    struct Product {
        std::string id, title, description;
        std::string priceText = "$4.99", currencyCode = "USD";
        double price = 4.99;
        std::string introductoryPriceText = "";
    };
    struct Purchase {
        std::string transactionId, productId, receipt;
        std::string note;   // of who bought it, kept with the payment
        bool waits = false; // nobody has paid yet: a parent, for example, has to agree
    };
    static constexpr bool kIsStandIn = true; // nobody pays; players are told
    bool IsAvailable() const { return available; }
    // The products that the store knows of these.
    void RequestProducts(const List<std::string>& ids, Callback<List<Product>> done);
    void Buy(std::string_view productId, std::string_view note, Callback<PurchaseResult, Purchase> done);
    List<Purchase> Noted() const;      // all that have not been credited, also those that wait
    List<Purchase> Uncredited() const; // paid, those that don't wait any more
    void AgreeToAll();                 // whoever was waited for pays
    void MarkCredited(std::string_view transactionId);
    // The country whose store the player uses, as a code of two letters; none here.
    void RequestCountry(std::string_view productId, Callback<std::optional<std::string>> done);

    bool available = true;
    Map<std::string, Product> products; // when empty, every product exists
    PurchaseResult result = PurchaseResult::Succeeded;
    bool asksSomebody = false; // each purchase is cancelled for now, and waits
    Callback<> onAgreed;       // some of those that waited are paid
};

ENUM(AdvertKind, Rewarded = 0, Interstitial, OfferWall)

// Advertisements that fill the screen. Nobody advertises on a desktop, so films are pretended, and there is no wall of offers.
struct Adverts {
    static constexpr double kLoadTimeout = 5; // s of real time, after which a load has failed

    void Load(AdvertKind kind, Callback<bool> done);
    bool IsAvailable(AdvertKind kind) const { return m_loaded.Contains(kind); }
    void Show(AdvertKind kind, Callback<bool> watched); // uses up the one that was loaded

    bool hasAdverts = true;
    bool hasOffers = false;
    static inline int filmLength = 0;                // s, of a pretended film; without a player nobody waits for one
    static inline Callback<Callback<bool>> playFilm; // and hears whether it was seen to its end

private:
    List<AdvertKind> m_loaded;
};

// Notes that the system shows while the game is not running. Here they live as long as the game.
struct LocalNotifications {
    struct Note {
        std::string text;
        int64_t seconds; // from the moment it was scheduled
        Map<std::string, std::string> extras;
        DateTime due = {};
    };
    bool AreAllowed() const { return allowed; }
    void Schedule(Note note);
    void ClearAll();
    void OpenSettings();
    void ShowDue(); // on the desktop, while the game is minimised

    bool allowed = true;
    List<Note> scheduled;
};

// A service that only listens and never answers.
struct ListeningService {
    void Tell(std::string_view what); // goes into the log: nothing secret

    std::string service;
};

// One of each.
struct Services {
    AccountLogin facebook{"Facebook"}, apple{"Apple"};
    PlatformGames games;
    StoreReview review;
    PurchaseStore purchases;
    Adverts adverts;
    LocalNotifications notifications;
    ListeningService attribution{"attribution"}, crashReports{"crash reports"}, customerSupport{"customer support"};

    static Services& Get();
    static void Reset(); // as after the start
};
