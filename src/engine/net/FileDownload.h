#pragma once
#include "engine/net/WebRequest.h"

#include <functional>

// Fetches a file and can be interrupted at any byte. What has arrived waits beside the file, also over a restart, and the
// next download of the same version goes on from there. The file is replaced only by one that is whole and has passed its check.
//
//     Ptr<FileDownload> download = New<FileDownload>(url, file, etag);
//     download->SetCheck(ZipArchive::IsWhole);
//     co_await download->Send();
//     if (download->IsDiskFull()) ...
class FileDownload : public WebRequest {
public:
    using Check = std::function<bool(const std::string& file)>;

    // `version` is any text that changes with the content, a tag or a hash. Parts of other versions are thrown away.
    // A download of the same file that still runs is aborted when this one is sent.
    FileDownload(std::string_view url, std::string file, std::string_view version);

    // Before it is sent.
    void SetSize(uint64_t bytes);                              // where it is known; a file of another size is damaged
    void SetCheck(Check check) { m_check = std::move(check); } // runs on another thread; what fails is thrown away
    void KeepExisting() { m_keepsExisting = true; }            // a file that is there and passes needs no download

    static bool IsRunning(const std::string& file);
    uint64_t BytesOnDisk() const; // those of earlier attempts included
    bool IsDiskFull() const;
    int FileErrorCode() const; // the system's number when the disk, not the network, was the trouble; else 0

    const std::string& GetFile() const { return m_file; }
    const std::string& GetPartFile() const { return m_part; }

protected:
    bool Begin() override;
    void OnArrived() override;
    std::string Complete() override;

private:
    static Ptr<FileDownload> FindRunning(const std::string& file, const FileDownload* other = nullptr);
    void PrepareFolder() const;
    bool PrepareTransfer(); // false when all bytes are there
    void OnChecked();
    void Discard() const;

    std::string m_file, m_part;
    std::optional<uint64_t> m_size;
    Check m_check;
    bool m_keepsExisting = false, m_checksExisting = false, m_passed = false;
};
