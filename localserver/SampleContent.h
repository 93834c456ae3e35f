#pragma once
#include "engine/core/Value.h"

#include <map>
#include <memory>
#include <string>

// The sample content that the build has made: files as the content host gives them out, and the tables as JSON for the server's own use.
class SampleContent {
public:
    struct File {
        std::string bytes, tag;
    };

    SampleContent();
    // Null when there is no such file. Paths come from outside and never leave the folder.
    const File* Find(const std::string& path) const;
    void Put(const std::string& path, std::string bytes);
    // A settings file of the game as it ships.
    std::string Settings(const std::string& file) const;

    // A fresh player, as the account server would keep it: the sample one, who owns some of everything, or one who has never played.
    Value NewPlayer() const;
    Value NewBeginner() const;

    // "Wrestler" for the rows of db_Wrestler, as a list; or one row by its id, null when there is none.
    Value Table(const std::string& name) const;
    Value Row(const std::string& table, const std::string& id) const;

private:
    std::string m_folder;
    mutable std::map<std::string, std::unique_ptr<File>> m_files;
    mutable std::map<std::string, Value> m_tables, m_rows;
};
