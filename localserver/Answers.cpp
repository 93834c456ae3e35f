#include "localserver/Answers.h"

#include "engine/core/Json.h"
#include "localserver/Content.h"

#include <chrono>
#include <flatbuffers/flexbuffers.h>
#include <random>

extern const Answers kAccountAnswers, kSuperstarAnswers, kCampaignAnswers, kItemAnswers, kBagAnswers, kSeasonAnswers, kFactionAnswers,
    kBeltAnswers, kServiceAnswers;

namespace {

// The kinds that the game's reader of this format knows: signed numbers, untyped vectors.
void WriteFlex(flexbuffers::Builder& out, const Value& value)
{
    switch (value.GetKind()) {
    case Value::Kind::Null: return out.Null();
    case Value::Kind::Bool: return out.Bool(value.Bool());
    case Value::Kind::Float:
    case Value::Kind::Double: return out.Double(value.To<double>());
    case Value::Kind::Text: return void(out.String(value.Text()));
    case Value::Kind::List:
        return void(out.Vector([&] {
            for (const Value& element : value.List()) WriteFlex(out, element);
        }));
    case Value::Kind::Map:
        return void(out.Map([&] {
            for (const auto& [key, element] : value.Map()) {
                out.Key(key);
                WriteFlex(out, element);
            }
        }));
    default: out.Int(value.To<int64_t>());
    }
}

struct Category {
    const char* name;  // as the news of a changed balance calls it
    const char* table; // which lists the ids that belong here
    const char* purse; // the part of the player that holds the amounts
};
constexpr Category kCategories[] = {{"Currency", "Currency", "currencies"}, {"Token", "Token", "tokens"}, {"Poster", "Poster", "posters"}};

} // namespace

std::string Call::Text(std::string_view name) const
{
    if (request.form.Has(name)) return request.form[name];
    if (request.query.Has(name)) return request.query[name];
    Value body = request.form.empty() ? ::Json::Parse(request.body) : Value();
    const Value* field = body.IsMap() ? body.Find(name) : nullptr;
    return !field || field->IsNull() ? "" : field->IsList() || field->IsMap() ? ::Json::Write(*field) : field->To<std::string>();
}

int64_t Call::Int(std::string_view name) const { return std::strtoll(Text(name).c_str(), nullptr, 10); }

Value Call::Json(std::string_view name) const { return ::Json::Parse(Text(name)); }

bool Call::Give(const std::string& item, int64_t amount)
{
    const Category* category = kCategories;
    for (const Category& each : kCategories)
        if (content.Row(each.table, item)) category = &each;
    const Value& purse = player[category->purse];
    const Value* owned = purse.Find(item);
    int64_t balance = (owned ? owned->To<int64_t>() : 0) + amount;
    if (balance < 0) return false;
    purse.Set(item, balance);

    Tell(category->name, item, balance, amount);
    return true;
}

void Call::Tell(const std::string& category, const std::string& item, int64_t balance, int64_t change)
{
    if (!m_balances.Contains(category)) m_balances.Set(category, ValueMap{});
    const Value& news = m_balances[category];
    if (const Value* told = news.Find(item)) change += (*told)[1].To<int64_t>();
    news.Set(item, ValueList{balance, change});
}

void Call::SendBody(const Value& body) { reply.body = ::Json::Write(body); }

void Call::SendBinary(const Value& body)
{
    flexbuffers::Builder out;
    WriteFlex(out, body);
    out.Finish();
    reply.body.assign(out.GetBuffer().begin(), out.GetBuffer().end());
}

void Call::Finish()
{
    if (!reply.body.empty() || reply.status != 200) return;
    // New balances go first: what the game does about the other messages counts on them.
    if (!m_balances.empty()) messages.insert(messages.begin(), ValueList{9000, 0, m_balances});
    bool refused = !messages.empty() && messages.back()[1].To<int64_t>() < 0;
    SendBody(ValueMap{{"success", !refused}, {refused ? "error" : "data", messages}});
    reply.headers.emplace_back("Content-Type", "application/json");
}

int64_t NowMilliseconds()
{
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}

int64_t NowSeconds() { return NowMilliseconds() / 1000; }

std::span<const Answers> AllAnswers()
{
    static const Answers all[] = {kAccountAnswers, kSuperstarAnswers, kCampaignAnswers, kItemAnswers, kBagAnswers, kSeasonAnswers,
        kFactionAnswers, kBeltAnswers, kServiceAnswers};
    return all;
}

std::string NewId()
{
    static std::mt19937_64 random{std::random_device{}()};
    static const char digits[] = "0123456789abcdefghijklmnopqrstuvwxyz";
    std::string id;
    while (id.size() < 16) id += digits[random() % 36];
    return id;
}
