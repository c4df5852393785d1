#include "engine/settings.h"

#include <sqlite3.h>

#include <cstdint>
#include <memory>
#include <mutex>
#include <unordered_map>
#include <variant>

#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/services/report.h"

namespace engine::settings {
namespace {

using Value = std::variant<int, double, std::string>;

struct CloseStore {
  void operator()(sqlite3* store) const { sqlite3_close_v2(store); }
};
struct EndStatement {
  void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Statement = std::unique_ptr<sqlite3_stmt, EndStatement>;

// The file. Each change is handed to the system at once, so that it outlives a killed process, and synced
// only when the store is opened, flushed or closed: nothing waits for the disk in between.
class File {
 public:
  enum class State { good, damaged, unusable };

  State open(const std::string& path) {
    sqlite3* store = nullptr;
    sqlite3_open(path.c_str(), &store);
    store_.reset(store);
    sqlite3_busy_timeout(store, 200);
    const int result = prepare();
    if (result == SQLITE_OK) return State::good;
    report("settings in " + path + ": " + sqlite3_errmsg(store));
    close();
    const bool damaged = result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR;
    return damaged ? State::damaged : State::unusable;
  }

  void close() {
    write_.reset();
    remove_.reset();
    store_.reset();
  }

  bool isOpen() const { return store_ != nullptr; }

  // The first change after a sync waits for the disk, so it is made here.
  void sync() { run("PRAGMA wal_checkpoint(TRUNCATE); PRAGMA user_version = 1"); }

  template <class F>
  int readAll(F f) {
    const Statement rows = statement("SELECT key, value FROM setting");
    int result = rows ? sqlite3_step(rows.get()) : sqlite3_errcode(store_.get());
    for (; result == SQLITE_ROW; result = sqlite3_step(rows.get())) f(text(rows.get(), 0), rows.get());
    return result == SQLITE_DONE ? SQLITE_OK : result & 0xFF;
  }

  bool write(const std::string& key, const Value& value) {
    bind(write_.get(), 1, key);
    if (const int* number = std::get_if<int>(&value)) sqlite3_bind_int(write_.get(), 2, *number);
    if (const double* number = std::get_if<double>(&value)) sqlite3_bind_double(write_.get(), 2, *number);
    if (const std::string* words = std::get_if<std::string>(&value)) bind(write_.get(), 2, *words);
    return change(write_.get());
  }

  bool remove(const std::string& key) {
    bind(remove_.get(), 1, key);
    return change(remove_.get());
  }

  static std::string text(sqlite3_stmt* row, int column) {
    const void* bytes = sqlite3_column_text(row, column);
    return {static_cast<const char*>(bytes), static_cast<size_t>(sqlite3_column_bytes(row, column))};
  }

 private:
  int prepare() {
    const int result =
        run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 10000;"
            "CREATE TABLE IF NOT EXISTS setting (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    if (result != SQLITE_OK) return result;
    write_ = statement("INSERT OR REPLACE INTO setting VALUES (?, ?)");
    remove_ = statement("DELETE FROM setting WHERE key = ?");
    return write_ && remove_ ? SQLITE_OK : sqlite3_errcode(store_.get()) & 0xFF;
  }

  int run(const char* commands) {
    return sqlite3_exec(store_.get(), commands, nullptr, nullptr, nullptr) & 0xFF;
  }

  Statement statement(const char* command) {
    sqlite3_stmt* made = nullptr;
    sqlite3_prepare_v2(store_.get(), command, -1, &made, nullptr);
    return Statement(made);
  }

  static void bind(sqlite3_stmt* statement, int place, const std::string& text) {
    sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
  }

  bool change(sqlite3_stmt* statement) {
    const bool done = sqlite3_step(statement) == SQLITE_DONE;
    if (!done) report(std::string("a setting was not stored: ") + sqlite3_errmsg(store_.get()));
    sqlite3_reset(statement);
    return done;
  }

  std::unique_ptr<sqlite3, CloseStore> store_;
  Statement write_, remove_;
};

struct Setting {
  Value value;
  bool stored = false;
};

// Everything is kept here too: reading asks no file.
struct Settings {
  std::mutex mutex;
  File file;
  std::unordered_map<std::string, Setting> values;

  int load() {
    values.clear();
    return file.readAll([this](const std::string& key, sqlite3_stmt* row) {
      const int kind = sqlite3_column_type(row, 1);
      if (kind == SQLITE_INTEGER) values[key] = {sqlite3_column_int(row, 1), true};
      if (kind == SQLITE_FLOAT) values[key] = {sqlite3_column_double(row, 1), true};
      if (kind == SQLITE_TEXT) values[key] = {File::text(row, 1), true};
    });
  }

  void store(const std::string& key, Setting& setting) {
    if (file.isOpen()) setting.stored = file.write(key, setting.value);
  }

  void storeMissing() {
    for (auto& [key, setting] : values)
      if (!setting.stored) store(key, setting);
  }

  void set(const std::string& key, Value value) {
    const std::lock_guard lock(mutex);
    const auto [known, added] = values.try_emplace(key);
    Setting& setting = known->second;
    if (!added && setting.stored && setting.value == value) return;
    setting = {std::move(value)};
    store(key, setting);
  }

  template <class T>
  const T* get(const std::string& key) const {
    const auto known = values.find(key);
    return known == values.end() ? nullptr : std::get_if<T>(&known->second.value);
  }
};

Settings& settings() {
  return lasting<Settings>();
}

void setAside(const std::string& path) {
  const std::string aside = path + ".damaged";
  files::remove(aside + "-wal");
  files::rename(path + "-wal", aside + "-wal");  // belongs to it and must not be taken for the new file's
  files::remove(path + "-shm");
  files::rename(path, aside);
}

// False when it is damaged. One that cannot be used now, for want of rights or space, is left alone.
bool tryToOpen(Settings& all, const std::string& path) {
  const File::State state = all.file.open(path);
  if (state == File::State::unusable) return true;
  if (state == File::State::good && all.load() == SQLITE_OK) {
    all.file.sync();
    return true;
  }
  all.file.close();
  all.values.clear();
  return false;
}

}  // namespace

void open(const std::string& path) {
  close();
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  files::makeFolder(path.substr(0, path.rfind('/') + 1));
  if (tryToOpen(all, path)) return;
  setAside(path);
  tryToOpen(all, path);
}

void openInMemory() {
  close();
}

void flush() {
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  if (!all.file.isOpen()) return;
  all.storeMissing();
  all.file.sync();
}

void close() {
  flush();
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  all.file.close();
  all.values.clear();
}

bool getBool(const std::string& key, bool otherwise) {
  return getInt(key, otherwise) != 0;
}

int getInt(const std::string& key, int otherwise) {
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  const int* value = all.get<int>(key);
  return value ? *value : otherwise;
}

float getFloat(const std::string& key, float otherwise) {
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  if (const double* value = all.get<double>(key)) return static_cast<float>(*value);
  const int* whole = all.get<int>(key);
  return whole ? static_cast<float>(*whole) : otherwise;
}

std::string getText(const std::string& key, const std::string& otherwise) {
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  const std::string* value = all.get<std::string>(key);
  return value ? *value : otherwise;
}

void setBool(const std::string& key, bool value) {
  settings().set(key, int{value});
}

void setInt(const std::string& key, int value) {
  settings().set(key, value);
}

void setFloat(const std::string& key, float value) {
  settings().set(key, double{value});
}

void setText(const std::string& key, const std::string& value) {
  settings().set(key, value);
}

void remove(const std::string& key) {
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  if (all.values.erase(key) > 0 && all.file.isOpen()) all.file.remove(key);
}

}  // namespace engine::settings
