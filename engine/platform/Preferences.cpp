#include "engine/platform/Preferences.h"

#include <sqlite3.h>

#include <cmath>
#include <filesystem>
#include <limits>

#include "engine/core/Log.h"

namespace engine {

namespace fs = std::filesystem;

/// The open file with its prepared statements.
struct PreferenceStore::Database {
    sqlite3* file = nullptr;
    sqlite3_stmt* upsert = nullptr;
    sqlite3_stmt* remove = nullptr;

    ~Database() {
        sqlite3_finalize(upsert);
        sqlite3_finalize(remove);
        sqlite3_close(file);
    }

    bool Run(const char* sql) const { return sqlite3_exec(file, sql, nullptr, nullptr, nullptr) == SQLITE_OK; }
    std::string Fault() const { return file ? sqlite3_errmsg(file) : "out of memory"; }
    /// True when the file is damaged, or is a valid database without our table.
    bool IsDamaged() const {
        const int code = sqlite3_errcode(file) & 0xff;
        return code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR || code == SQLITE_TOOBIG;
    }

    static int Prepare(sqlite3* file, const char* sql, sqlite3_stmt** statement) {
        return sqlite3_prepare_v3(file, sql, -1, SQLITE_PREPARE_PERSISTENT, statement, nullptr);
    }

    /// Opens the file and forbids views, triggers and other things that run code. The file may come from somebody else,
    /// and a view in it could run for ever.
    bool OpenFile(const std::string& path, int flags) {
        if (sqlite3_open_v2(path.c_str(), &file, flags, nullptr) != SQLITE_OK) return false;
        for (const int computing :
             {SQLITE_DBCONFIG_ENABLE_TRIGGER, SQLITE_DBCONFIG_ENABLE_VIEW, SQLITE_DBCONFIG_TRUSTED_SCHEMA})
            sqlite3_db_config(file, computing, 0, nullptr);
        sqlite3_limit(file, SQLITE_LIMIT_LENGTH, 10'000'000);  // bytes of one value; ours are far smaller
        return true;
    }

    /// False when it cannot be opened; Fault() then has the reason.
    bool Open(const std::string& path) {
        if (!OpenFile(path, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE)) return false;
        sqlite3_busy_timeout(file, 2000);  // wait so many milliseconds while another running game uses the same file
        return Run("PRAGMA journal_mode=WAL") && Run("PRAGMA synchronous=NORMAL") &&
               Run("CREATE TABLE IF NOT EXISTS prefs(key TEXT PRIMARY KEY, value) WITHOUT ROWID") &&
               // A read-only file also opens without an error, so try to write.
               Run("BEGIN IMMEDIATE") && Run("PRAGMA user_version=1") && Run("COMMIT") &&
               Prepare(file, "INSERT INTO prefs VALUES(?1,?2) ON CONFLICT(key) DO UPDATE SET value=?2", &upsert) ==
                   SQLITE_OK &&
               Prepare(file, "DELETE FROM prefs WHERE key=?1", &remove) == SQLITE_OK;
    }

    /// Reads the values of a file that cannot be written, because its folder is read-only or the disk is full.
    static bool ReadOnly(const std::string& path, std::map<std::string, Value>& into) {
        const auto readAs = [&](const std::string& name, int flags) {
            Database opened;
            // In exclusive mode SQLite needs no extra shared-memory file, which it could not create here.
            return opened.OpenFile(name, SQLITE_OPEN_READONLY | flags) && opened.Run("PRAGMA locking_mode=EXCLUSIVE") &&
                   opened.Read(into);
        };
        if (readAs(path, 0)) return true;
        // After a clean end there is no journal. Where SQLite cannot create one either, it opens the file only when
        // told that nobody changes it ("immutable").
        std::string address = "file:";
        for (const char letter : path)
            address += letter == '?' ? "%3f" : letter == '#' ? "%23" : letter == '%' ? "%25" : std::string(1, letter);
        into.clear();
        return readAs(address + "?immutable=1", SQLITE_OPEN_URI);
    }

    bool Read(std::map<std::string, Value>& into) const {
        sqlite3_stmt* rows = nullptr;
        if (Prepare(file, "SELECT key, value FROM prefs", &rows) != SQLITE_OK) return false;
        int step;
        while ((step = sqlite3_step(rows)) == SQLITE_ROW) {
            const auto text = [&](int column) {
                const auto* bytes = static_cast<const char*>(sqlite3_column_blob(rows, column));
                return std::string(bytes ? bytes : "", size_t(sqlite3_column_bytes(rows, column)));
            };
            switch (sqlite3_column_type(rows, 1)) {
                case SQLITE_INTEGER: into[text(0)] = int64_t(sqlite3_column_int64(rows, 1)); break;
                case SQLITE_FLOAT: into[text(0)] = sqlite3_column_double(rows, 1); break;
                case SQLITE_TEXT: into[text(0)] = text(1); break;
                default: break;  // a type that we never write; reading it gives the default
            }
        }
        sqlite3_finalize(rows);
        return step == SQLITE_DONE;
    }
};

PreferenceStore::PreferenceStore(std::string file) {
    if (!file.empty()) Open(file);
}

PreferenceStore::~PreferenceStore() = default;

void PreferenceStore::Open(const std::string& file) {
    std::error_code ignored;
    fs::create_directories(fs::path(file).parent_path(), ignored);

    for (const bool secondTry : {false, true}) {
        auto opened = std::make_unique<Database>();
        if (opened->Open(file) && opened->Read(values)) {
            database = std::move(opened);
            return;
        }
        values.clear();
        const std::string fault = opened->Fault();
        const bool damaged = opened->IsDamaged();
        opened.reset();
        if (!damaged || secondTry) {
            unwritten = file;
            const bool isRead = fs::exists(file, ignored) && Database::ReadOnly(file, values);
            Log::Error("[Preferences] cannot write " + file + " (" + fault + "): playing on" +
                       (isRead ? " with what it holds" : "") + ", nothing is saved until it can be written again");
            return;
        }

        // The damaged file is kept under another name, so that its values may still be rescued.
        std::string aside;
        for (int number = 1; aside.empty() || fs::exists(aside, ignored); ++number)
            aside = file + ".damaged" + std::to_string(number);
        for (const char* part : {"", "-wal", "-shm"}) fs::rename(file + part, aside + part, ignored);
        Log::Error("[Preferences] " + file + " is damaged (" + fault + "): set aside as " + aside +
                   ", starting with an empty one");
    }
}

int PreferenceStore::GetInt(const std::string& key, int defaultValue) const {
    const auto found = values.find(key);
    const auto* value = found == values.end() ? nullptr : std::get_if<int64_t>(&found->second);
    const bool fits = value && *value >= std::numeric_limits<int>::min() && *value <= std::numeric_limits<int>::max();
    return fits ? int(*value) : defaultValue;
}

float PreferenceStore::GetFloat(const std::string& key, float defaultValue) const {
    const auto found = values.find(key);
    const auto* value = found == values.end() ? nullptr : std::get_if<double>(&found->second);
    const bool fits = value && std::abs(*value) <= std::numeric_limits<float>::max();  // and is a number
    return fits ? float(*value) : defaultValue;
}

std::string PreferenceStore::GetString(const std::string& key, const std::string& defaultValue) const {
    const auto found = values.find(key);
    const auto* value = found == values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return value ? *value : defaultValue;
}

void PreferenceStore::Set(const std::string& key, Value value) {
    const auto found = values.find(key);
    if (found != values.end() && found->second == value) return;
    values[key] = std::move(value);
    changed.insert(key);
}

void PreferenceStore::Delete(const std::string& key) {
    if (values.erase(key)) changed.insert(key);
}

void PreferenceStore::DeleteAll() {
    for (const auto& [key, value] : values) changed.insert(key);
    values.clear();
}

std::vector<std::string> PreferenceStore::Keys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : values) keys.push_back(key);
    return keys;
}

bool PreferenceStore::Commit() { return Write({changed.begin(), changed.end()}); }

bool PreferenceStore::Commit(const std::vector<std::string>& keys) {
    std::vector<std::string> mine;
    for (const std::string& key : keys)
        if (changed.contains(key)) mine.push_back(key);
    return Write(mine);
}

bool PreferenceStore::Secure() { return database && database->Run("PRAGMA wal_checkpoint(FULL)"); }

bool PreferenceStore::OpenAgain() {
    if (unwritten.empty()) return false;
    auto opened = std::make_unique<Database>();
    if (!opened->Open(unwritten)) return false;
    database = std::move(opened);
    Log::Info("[Preferences] " + unwritten + " can be written again");
    unwritten.clear();
    return true;
}

bool PreferenceStore::Write(const std::vector<std::string>& keys) {
    if (!database && !OpenAgain()) return false;
    if (keys.empty()) return true;

    const auto writeAll = [&] {
        for (const std::string& key : keys) {
            const auto found = values.find(key);
            sqlite3_stmt* statement = found == values.end() ? database->remove : database->upsert;
            sqlite3_bind_text(statement, 1, key.data(), int(key.size()), SQLITE_STATIC);
            if (found != values.end()) {
                if (const auto* whole = std::get_if<int64_t>(&found->second))
                    sqlite3_bind_int64(statement, 2, *whole);
                else if (const auto* number = std::get_if<double>(&found->second))
                    sqlite3_bind_double(statement, 2, *number);
                else if (const auto* text = std::get_if<std::string>(&found->second))
                    sqlite3_bind_text(statement, 2, text->data(), int(text->size()), SQLITE_STATIC);
            }
            const bool done = sqlite3_step(statement) == SQLITE_DONE;
            sqlite3_reset(statement);
            sqlite3_clear_bindings(statement);
            if (!done) return false;
        }
        return database->Run("COMMIT");
    };

    if (!database->Run("BEGIN IMMEDIATE") || !writeAll()) {
        if (!saidItFailed) Log::Error("[Preferences] not saved (" + database->Fault() + "): kept, and tried again");
        saidItFailed = true;
        database->Run("ROLLBACK");
        return false;
    }
    saidItFailed = false;
    for (const std::string& key : keys) changed.erase(key);
    return true;
}

static std::unique_ptr<PreferenceStore>& GameStore() {
    static std::unique_ptr<PreferenceStore> store = std::make_unique<PreferenceStore>();
    return store;
}

PreferenceStore& Preferences::Store() { return *GameStore(); }

void Preferences::Open(const std::string& file) {
    GameStore().reset();  // close the old store first, because the new one may use the same file
    GameStore() = std::make_unique<PreferenceStore>(file);
}

}  // namespace engine
