/*
 * Packs a folder into a zip archive and unpacks an archive held in memory into a folder, both
 * through libzip. The result is built under a fresh name beside the target and takes its place by
 * a rename at the end, so an error while building does not touch the target. The temporary name
 * and the archive handle clean up after themselves on every way out.
 */
#include "foundation/files/zipper.h"

#include <zip.h>

#include <filesystem>
#include <memory>

#include "engine/core/error.h"
#include "engine/core/guid.h"
#include "engine/platform/files.h"
#include "foundation/files/file_utilities.h"

namespace fs = std::filesystem;

namespace {

/// libzip writes no file for an archive of nothing.
constexpr std::string_view EmptyArchive("PK\5\6\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0", 22);

using Archive = std::unique_ptr<zip_t, void (*)(zip_t*)>;    // let go without being written

/// A name beside the target that goes again unless it has taken the target's place.
struct Beside {
    std::string Path;

    // Lying in the target's own directory keeps the later rename within one file system.
    explicit Beside(const std::string& target) : Path(target + "." + Guid::New().ToText() + ".new") {}
    // After a successful rename nothing has this name any more and nothing is removed. The error
    // code overload keeps the destructor from throwing on a failed removal.
    ~Beside() {
        std::error_code ignored;
        fs::remove_all(Path, ignored);
    }
};

Archive OpenArchive(std::string_view data) {
    zip_error_t failure;
    zip_error_init(&failure);
    // The 0 tells libzip not to free the buffer. It reads from the caller's data without a copy,
    // so that data must outlive the archive.
    zip_source_t* source = zip_source_buffer_create(data.data(), data.size(), 0, &failure);
    zip_t* archive = source ? zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, &failure) : nullptr;
    if (archive) return {archive, zip_discard};

    // Copied before zip_error_fini, because the text belongs to the error object.
    const std::string reason = zip_error_strerror(&failure);
    zip_error_fini(&failure);
    // The source passes to the archive only when opening succeeds; until then it has to be freed
    // here.
    if (source) zip_source_free(source);
    throw Error("the archive cannot be read: " + reason);
}

std::string ReadEntry(zip_t* archive, zip_uint64_t number, const std::string& name) {
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(archive, number, 0), zip_fclose);
    if (!file) throw Error(name + " cannot be read from the archive: " + zip_strerror(archive));
    std::string data;
    char part[65536];
    for (;;) {
        // Gives the number of bytes read, 0 at the end and a negative number on failure. An entry
        // of 100000 bytes needs at least two reads, such as 65536 and 34464, before the 0.
        const zip_int64_t count = zip_fread(file.get(), part, sizeof part);
        if (count < 0) throw Error(name + " is damaged in the archive");
        if (count == 0) return data;
        data.append(part, static_cast<std::size_t>(count));
    }
}

void AddFile(zip_t* archive, const std::string& path, const std::string& name) {
    // Start 0 and length -1 mean the whole file. libzip reads it only in zip_close, so it must
    // stay in place until then.
    zip_source_t* source = zip_source_file(archive, path.c_str(), 0, -1);
    if (source && zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0) return;
    if (source) zip_source_free(source);
    throw Error(name + " cannot be added to the archive: " + zip_strerror(archive));
}

}    // namespace

namespace Shared::Utilities {

void Zipper::Compress(const std::string& folderToCompress, const std::string& archiveName) {
    if (!fs::is_directory(folderToCompress)) throw Error("there is no folder " + folderToCompress);
    // Declared before the archive and so destroyed after it: the handle is let go before the file
    // is removed.
    const Beside made(archiveName);
    int failure = 0;
    Archive archive(zip_open(made.Path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &failure), zip_discard);
    if (!archive) throw Error("the archive cannot be made");

    for (const auto& entry : fs::recursive_directory_iterator(folderToCompress)) {
        // With the folder "out", "out/a/b.txt" is stored as "a/b.txt", with forward slashes on
        // each platform.
        const std::string name = entry.path().lexically_relative(folderToCompress).generic_string();
        // Folders get entries of their own, so that empty ones survive. Decompress knows them by
        // the slash at the end.
        if (entry.is_regular_file())
            AddFile(archive.get(), entry.path().string(), name);
        else if (entry.is_directory())
            zip_dir_add(archive.get(), name.c_str(), ZIP_FL_ENC_UTF_8);
    }
    // There would be no file to rename, so the ready-made bytes go straight to the target.
    if (zip_get_num_entries(archive.get(), 0) == 0) return Files::Write(archiveName, EmptyArchive);
    // The files are read and packed here. On failure the handle stays valid, for the message and
    // for zip_discard.
    if (zip_close(archive.get()) != 0)
        throw Error(std::string("the archive cannot be written: ") + zip_strerror(archive.get()));
    // zip_close has already freed the handle; zip_discard must not get it a second time.
    archive.release();
    fs::rename(made.Path, archiveName);
}

void Zipper::Decompress(std::string_view data, const std::string& folderPath) {
    const Archive archive = OpenArchive(data);
    // "out" and "out/" both become "out". With the slash kept, the temporary folder would lie
    // inside the one that is removed below.
    const std::string folder = (fs::path(folderPath) / "").parent_path().string();    // without a slash at its end
    const Beside made(folder);
    fs::create_directories(made.Path);
    const zip_int64_t count = zip_get_num_entries(archive.get(), 0);
    for (zip_int64_t i = 0; i < count; ++i) {
        const std::string name = zip_get_name(archive.get(), i, 0);
        if (!FileUtilities::StaysInside(name)) throw Error("the archive names a file outside its folder");
        if (name.ends_with('/'))
            fs::create_directories(made.Path + "/" + name);
        else
            Files::Write(made.Path + "/" + name, ReadEntry(archive.get(), i, name));
    }
    // A rename cannot replace a folder that holds files, so the old one goes first, once all
    // entries are unpacked.
    fs::remove_all(folder);
    fs::rename(made.Path, folder);
}

}    // namespace Shared::Utilities
