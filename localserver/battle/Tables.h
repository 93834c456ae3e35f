#pragma once
#include "engine/core/Value.h"

#include <string>
#include <vector>

class SampleContent;

namespace BattleServer {

// A record of a table or a message. What it lacks has its usual value.
class Record {
public:
    Record(Value value = nullptr) : m_value(std::move(value)) {}
    explicit operator bool() const { return m_value.IsMap(); }

    int Int(std::string_view key, int otherwise = 0) const;
    double Number(std::string_view key, double otherwise = 0) const;
    std::string Text(std::string_view key) const;
    bool Flag(std::string_view key) const; // 1, true or "true"
    Record Inner(std::string_view key) const { return Field(key); }
    std::vector<Value> List(std::string_view key) const; // empty when it is none

private:
    Value Field(std::string_view key) const;

    Value m_value;
};

// The tables that the game reads, too, in the difficulty of the battle.
class Tables {
public:
    Tables(const SampleContent& content, int difficulty) : m_content(content), m_difficulty(difficulty) {}

    Record Find(const std::string& table, const std::string& id) const;
    std::vector<Record> All(const std::string& table) const;
    // Of a table with a file for each difficulty.
    Record FindHere(const std::string& table, const std::string& id) const { return Find(NameHere(table), id); }
    std::vector<Record> AllHere(const std::string& table) const { return All(NameHere(table)); }
    double Tunable(const std::string& name, double otherwise) const;
    std::vector<int> LootBoxNeeds() const; // so many loot gems open one, two and three boxes
    int LootBoxesFor(int lootGems) const;

private:
    std::string NameHere(const std::string& table) const;

    const SampleContent& m_content;
    int m_difficulty;
};

} // namespace BattleServer
