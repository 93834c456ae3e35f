#include "localserver/Call.h"

#include "engine/core/Json.h"
#include "localserver/Reasons.h"
#include "localserver/SampleContent.h"

#include <flatbuffers/flexbuffers.h>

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
constexpr Category kCurrency = {"Currency", "Currency", "currencies"};
constexpr Category kOtherCategories[] = {{"Poster", "Poster", "posters"}, {"Token", "Token", "tokens"}};

const Category& CategoryOf(const SampleContent& content, const std::string& item)
{
    for (const Category& category : kOtherCategories)
        if (content.Row(category.table, item)) return category;
    return kCurrency;
}

} // namespace

Portion::Portion(const std::string& text) : item(text.substr(0, text.find(':')))
{
    if (item.size() < text.size()) amount = std::stoll(text.substr(item.size() + 1));
}

int64_t AmountIn(const Value& amounts, std::string_view key) { return amounts.Contains(key) ? amounts[key].To<int64_t>() : 0; }

int64_t AddTo(const Value& amounts, std::string_view key, int64_t change)
{
    const int64_t amount = AmountIn(amounts, key) + change;
    amounts.Set(key, amount);
    return amount;
}

Value MapIn(const Value& state, std::string_view key)
{
    const Value* const found = state.IsMap() ? state.Find(key) : nullptr;
    return found && found->IsMap() ? *found : Value();
}

// ---- Fields

std::string Call::Text(std::string_view name) const
{
    if (request.form.Has(name)) return request.form[name];
    if (request.query.Has(name)) return request.query[name];
    const Value body = request.form.empty() ? ::Json::Parse(request.body) : Value();
    const Value* field = body.IsMap() ? body.Find(name) : nullptr;
    if (!field || field->IsNull()) return "";
    return field->IsList() || field->IsMap() ? ::Json::Write(*field) : field->To<std::string>();
}

int64_t Call::Int(std::string_view name) const { return std::strtoll(Text(name).c_str(), nullptr, 10); }

Value Call::Json(std::string_view name) const { return ::Json::Parse(Text(name)); }

// ---- What the player owns

int64_t Call::Setting(const std::string& name) const
{
    const Value row = content.Row("MiscParams", name);
    return row ? AmountIn(row, "Value") : 0;
}

int64_t Call::BalanceOf(const std::string& item) const { return AmountIn(player[CategoryOf(content, item).purse], item); }

void Call::Give(const std::string& item, int64_t amount)
{
    const Category& category = CategoryOf(content, item);
    Tell(category.name, item, AddTo(player[category.purse], item, amount), amount);
}

bool Call::Pay(const List<Portion>& price)
{
    const Value totals = ValueMap{}; // a price may name an item twice
    for (const Portion& part : price)
        if (part.amount < 0 || AddTo(totals, part.item, part.amount) > BalanceOf(part.item)) return false;
    for (const Portion& part : price) Give(part.item, -part.amount);
    return true;
}

void Call::Tell(const std::string& category, const std::string& item, int64_t balance, int64_t change)
{
    if (!m_balances.Contains(category)) m_balances.Set(category, ValueMap{});
    const Value& news = m_balances[category];
    if (const Value* told = news.Find(item)) change += (*told)[1].To<int64_t>();
    news.Set(item, ValueList{balance, change});
}

int64_t Call::ChangeOf(std::string_view items) const
{
    int64_t change = 0;
    for (const auto& [category, news] : m_balances)
        for (const auto& [item, told] : news.Map())
            if (item.starts_with(items)) change += told[1].To<int64_t>();
    return change;
}

// ---- The reply

const Value& Call::Reason()
{
    if (m_reason.IsNull()) m_reason = ReasonOf(*this);
    return m_reason;
}

// New balances go first: what the game does about the other messages counts on them.
ValueList Call::MessagesWithBalances()
{
    ValueList all = messages;
    if (m_balances.empty()) return all;
    ValueMap told, rest;
    for (const auto& [category, news] : m_balances)
        for (const auto& [item, balance] : news.Map()) {
            ValueMap& part = IsTold(*this, balance[1].To<int64_t>()) ? told : rest;
            if (!part.Contains(category)) part.Set(category, ValueMap{});
            part[category].Set(item, balance);
        }
    if (!rest.empty()) all.Insert(0, ValueList{Message::INVENTORY_UPDATE_PARTIAL, 0, rest, Reason()});
    if (!told.empty()) all.Insert(0, ValueList{Message::INVENTORY_UPDATE_PARTIAL, 0, told, ValueMap{{"ignore", true}}});
    return all;
}

void Call::Repeat(const Value& earlier)
{
    messages = earlier.List();
    for (const Value& message : messages) {
        const auto type = Message(message[0].To<int>());
        if (type == Message::UPDATE_VIP_DATA) message[2].Set("vip_end", player["vip"]["vip_end"]);
        if (type == Message::UPDATE_SUBSCRIPTION_DATA) message.List()[2] = player["subscriptions"];
        if (type != Message::INVENTORY_UPDATE_PARTIAL) continue;
        for (const auto& [category, news] : message[2].Map())
            for (const auto& [item, balance] : news.Map())
                if (category == CategoryOf(content, item).name) balance.List()[0] = BalanceOf(item);
    }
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
    const bool isRefused = !messages.empty() && messages.back()[1].To<int64_t>() < 0;
    SendBody(ValueMap{{"success", !isRefused}, {isRefused ? "error" : "data", MessagesWithBalances()}});
    reply.headers.emplace_back("Content-Type", "application/json");
}
