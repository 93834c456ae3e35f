#include "localserver/SampleContent.h"

#include "engine/core/Json.h"
#include "engine/core/readers/Zip.h"

#include <filesystem>
#include <fstream>
#include <functional>
#include <sstream>
#include <stdexcept>

namespace {

// Every superstar, move and map has a bundle here. The game draws them all by itself, so each holds only a note.
const std::string kOnDemandBundles = "bundles/main/1/Android/odb/";

bool Read(const std::string& path, std::string& bytes)
{
    std::ifstream file(path, std::ios::binary);
    if (!file || !std::filesystem::is_regular_file(path)) return false;
    std::ostringstream text;
    text << file.rdbuf();
    bytes = text.str();
    return true;
}

// Null when there is no such file.
Value ReadJson(const std::string& path)
{
    std::string text;
    Read(path, text);
    return Json::Parse(text);
}

std::unique_ptr<SampleContent::File> Tagged(std::string bytes)
{
    std::string tag = std::to_string(std::hash<std::string>{}(bytes));
    return std::make_unique<SampleContent::File>(SampleContent::File{std::move(bytes), std::move(tag)});
}

} // namespace

// The build puts the content beside the program.
SampleContent::SampleContent() : m_folder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server-content")
{
    if (!std::filesystem::exists(m_folder)) throw std::runtime_error("The sample content is missing: " + m_folder);
}

const SampleContent::File* SampleContent::Find(const std::string& path) const
{
    if (auto known = m_files.find(path); known != m_files.end()) return known->second.get();
    std::string bytes;
    if (("/" + path + "/").find("/../") != path.npos) return nullptr;
    if (!Read(m_folder + "/files/" + path, bytes)) {
        if (!path.starts_with(kOnDemandBundles)) return nullptr;
        bytes = MakeZip({{"assets/" + path.substr(kOnDemandBundles.size()) + ".txt", "made with the sample content"}});
    }
    return (m_files[path] = Tagged(std::move(bytes))).get();
}

void SampleContent::Put(const std::string& path, std::string bytes) { m_files[path] = Tagged(std::move(bytes)); }

std::string SampleContent::Settings(const std::string& file) const
{
    std::string text;
    if (!Read(m_folder + "/settings/" + file, text)) throw std::runtime_error("There are no settings called " + file);
    return text;
}

Value SampleContent::NewPlayer() const { return ReadJson(m_folder + "/player.json"); }
Value SampleContent::NewBeginner() const { return ReadJson(m_folder + "/beginner.json"); }

Value SampleContent::Table(const std::string& name) const
{
    if (auto known = m_tables.find(name); known != m_tables.end()) return known->second;
    Value rows = ReadJson(m_folder + "/tables/" + name + ".json");
    return m_tables[name] = rows.IsList() ? rows : ValueList{};
}

Value SampleContent::Row(const std::string& table, const std::string& id) const
{
    auto known = m_rows.find(table);
    if (known == m_rows.end()) {
        Value rows = ValueMap{};
        for (const Value& row : Table(table).List()) rows.Set(row.Map().ValueAt(0).To<std::string>(), row);
        known = m_rows.emplace(table, rows).first;
    }
    const Value* row = known->second.Find(id);
    return row ? *row : Value();
}
