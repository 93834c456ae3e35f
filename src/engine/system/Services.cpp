/*
 * Plays the part of the platform's services: each operation logs or notes what was asked and
 * answers from fields that can be set beforehand. Answers go through Post, so a caller's callback
 * never runs inside its own call; only failed adverts and pretended films take other ways. Most
 * state lives in the one Services object, but purchases are in a file that is read afresh for each
 * operation, and so they outlast both Reset and the game.
 */
#include "engine/system/Services.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Post.h"
#include "engine/core/Random.h"
#include "engine/core/Task.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Program.h"

static Services services;
Services& Services::Get() { return services; }
// Assigns into the same object, so references from Get stay valid. The static film fields of
// Adverts and the file of purchases are not touched.
void Services::Reset() { services = {}; }

// The types come from the callback alone, and the answers are converted to them. That is how
// RequestCountry can pass a plain nullopt for an optional string.
template <class... A>
static void Answer(const Callback<A...>& done, std::type_identity_t<A>... answer)
{
    // Callback and answers are copied, since the caller's own may be gone when this runs.
    Post([done, answer...] { done(answer...); });
}

void AccountLogin::Start(Callback<> done)
{
    m_started = starts;
    // The colons are needed because Answer alone names the type inside AccountLogin. When starts
    // is false, done is never called.
    if (starts) ::Answer(done);
}

void AccountLogin::LogIn(const List<std::string>& permissions, Callback<Answer> done)
{
    LogInfo("login with " + service);
    // Takes effect at once, so Current already tells the new state before done hears of it.
    m_loggedIn = answer.success;
    ::Answer(done, answer);
}

void AccountLogin::LogOut(Callback<> done)
{
    LogInfo("logout from " + service);
    m_loggedIn = false;
    ::Answer(done);
}

void AccountLogin::RequestProfile(const std::string& query, Callback<Answer> done)
{
    LogInfo("asks " + service + " for " + query);
    ::Answer(done, m_loggedIn ? answer : Answer{.error = "nobody is logged in"});
}

void PlatformGames::Authenticate(Callback<bool> done)
{
    // Leaves the caller without any answer, and the earlier state as it was.
    if (!answers) return;
    m_authenticated = !userId.empty();
    Answer(done, m_authenticated);
}

void PlatformGames::ShowAchievements() { LogInfo("shows achievements"); }

void PlatformGames::ReportProgress(std::string_view achievement, double percent, Callback<bool> done)
{
    if (m_authenticated) progress.Set(achievement, percent);
    Answer(done, m_authenticated);
}

void PlatformGames::ReportScore(std::string_view board, int64_t score, Callback<bool> done)
{
    LogInfo("score on " + std::string(board) + ": " + std::to_string(score));
    Answer(done, m_authenticated);
}

void StoreReview::Request(Callback<StoreReviewError> done) { Answer(done, answer); }

void StoreReview::Launch(Callback<StoreReviewError> done)
{
    LogInfo("asks for a review");
    Answer(done, answer);
}

void ListeningService::Tell(std::string_view what) { LogInfo("tells " + service + ": " + std::string(what)); }

// ---- Advertisements

static Task<> FailToLoad(Callback<bool> done)
{
    // Real time, so a paused or slowed game doesn't stretch the wait. The callback is a parameter
    // by value because it has to live until then.
    co_await RealSeconds(Adverts::kLoadTimeout);
    done(false);
}

void Adverts::Load(AdvertKind kind, Callback<bool> done)
{
    LogInfo("loads an advert: " + NameOf(kind));
    // Failure comes only after the timeout, as from a network without adverts, while success comes
    // with the next posted call.
    if (!hasAdverts || (kind == AdvertKind::OfferWall && !hasOffers)) return void(FailToLoad(std::move(done)));
    // One advert of a kind is held at most: two loads still allow only one show.
    if (!IsAvailable(kind)) m_loaded.Add(kind);
    Answer(done, true);
}

void Adverts::Show(AdvertKind kind, Callback<bool> watched)
{
    LogInfo("shows an advert: " + NameOf(kind));
    const bool isThere = m_loaded.Remove(kind);
    // Only a rewarded advert plays a film, whose player then owes the answer. Otherwise the answer
    // is true if one was loaded and false if not.
    if (isThere && kind == AdvertKind::Rewarded && filmLength > 0) playFilm(std::move(watched));
    else Answer(watched, isThere);
}

// ---- Notifications

void LocalNotifications::Schedule(Note note)
{
    LogInfo("schedules a notification in " + std::to_string(note.seconds) + " s");
    // Fixed in UTC when scheduled, so a change of time zone doesn't move it.
    note.due = DateTime::UtcNow() + Duration::FromSeconds(double(note.seconds));
    scheduled.Add(std::move(note));
}

void LocalNotifications::ShowDue()
{
    if (scheduled.empty()) return;
    const DateTime now = DateTime::UtcNow();
    scheduled.RemoveIf([&](const Note& note) {
        if (note.due > now) return false;
        // The bare dashes end the options, so a text that begins with a dash is still shown as
        // text. A due note is removed even when notifications are not allowed.
        if (allowed) StartProgram("notify-send", {"--app-name=Larkspur", "--", "Larkspur", note.text});
        return true;
    });
}

void LocalNotifications::ClearAll()
{
    LogInfo("clears the notifications");
    scheduled.clear();
}

void LocalNotifications::OpenSettings() { LogInfo("opens the settings of notifications"); }

// ---- Purchases

static std::string PurchaseFile() { return Files::PersistentFolder() + "/purchases.json"; }

// Replaces the whole file. The names are bound by position, so they must follow the order of the
// fields in Purchase.
static void SavePurchases(const List<PurchaseStore::Purchase>& purchases)
{
    ValueList list;
    for (const auto& [transaction, product, receipt, note, waits] : purchases)
        list.push_back(
            ValueMap{{"transaction", transaction}, {"product", product}, {"receipt", receipt}, {"note", note}, {"waits", waits}});
    Files::Write(PurchaseFile(), Json::Write(list), Files::Access::OwnerOnly);
}

static List<PurchaseStore::Purchase> ReadPurchases()
{
    List<PurchaseStore::Purchase> purchases;
    std::string text;
    if (!Files::TryRead(PurchaseFile(), text)) return purchases;
    try {
        // A row without "waits" counts as paid.
        for (const Value& row : Json::Parse(text).List())
            purchases.Add({row["transaction"].Text(), row["product"].Text(), row["receipt"].Text(), row["note"].Text(),
                row.Contains("waits") && row["waits"].Bool()});
    } catch (const ValueError& error) {
        LogError(PurchaseFile() + " is damaged: " + error.what());
    }
    return purchases;
}

void PurchaseStore::RequestProducts(const List<std::string>& ids, Callback<List<Product>> done)
{
    List<Product> known;
    // With a filled catalogue, unknown ids are left out. With an empty one, each id becomes a
    // product with the id as its title and the default price.
    for (const std::string& id : ids)
        if (const Product* product = products.Find(id)) known.Add(*product);
        else if (products.empty()) known.Add({id, id, ""});
    Answer(done, known);
}

// Nobody pays for what can't be noted, on a full disk for example.
static bool Note(const PurchaseStore::Purchase& purchase)
{
    try {
        List<PurchaseStore::Purchase> all = ReadPurchases();
        all.Add(purchase);
        SavePurchases(all);
        return true;
    } catch (const FileError& error) {
        LogWarning(std::string("Nothing was bought: ") + error.what());
        return false;
    }
}

void PurchaseStore::Buy(std::string_view productId, std::string_view note, Callback<PurchaseResult, Purchase> done)
{
    Purchase purchase{.productId = std::string(productId), .note = std::string(note)};
    PurchaseResult outcome = result;
    if (outcome == PurchaseResult::Succeeded) {
        purchase.transactionId = Random::Guid();
        purchase.receipt = "test-" + purchase.transactionId;
        purchase.waits = asksSomebody;
        // Noted on the disk before the buyer hears of success, so a purchase that was reported can
        // be found again after a crash.
        if (!Note(purchase)) outcome = PurchaseResult::Failure;
    }
    LogInfo("purchase of " + std::string(productId) + ": " + (purchase.waits ? "waits" : NameOf(outcome)));
    // A waiting purchase is reported as cancelled although it was noted. It shows up in Noted at
    // once, and in Uncredited only after AgreeToAll.
    Answer(done, purchase.waits ? PurchaseResult::Canceled : outcome, purchase);
}

List<PurchaseStore::Purchase> PurchaseStore::Noted() const { return ReadPurchases(); }

List<PurchaseStore::Purchase> PurchaseStore::Uncredited() const
{
    List<Purchase> purchases = ReadPurchases();
    purchases.RemoveIf([](const Purchase& purchase) { return purchase.waits; });
    return purchases;
}

void PurchaseStore::AgreeToAll()
{
    List<Purchase> purchases = ReadPurchases();
    for (Purchase& purchase : purchases) purchase.waits = false;
    // Saved before onAgreed is posted, so a listener that asks for Uncredited finds these
    // purchases.
    SavePurchases(purchases);
    Answer(onAgreed);
}

void PurchaseStore::MarkCredited(std::string_view transactionId)
{
    List<Purchase> purchases = ReadPurchases();
    // An unknown transaction, or one credited before, changes nothing and causes no write.
    if (purchases.RemoveIf([&](const Purchase& purchase) { return purchase.transactionId == transactionId; })) SavePurchases(purchases);
}

void PurchaseStore::RequestCountry(std::string_view productId, Callback<std::optional<std::string>> done) { Answer(done, std::nullopt); }
