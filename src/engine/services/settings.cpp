#include "engine/settings.h"

#include <sqlite3.h>

#include <algorithm>
#include <cstdint>
#include <memory>
#include <mutex>
#include <unordered_map>
#include <utility>
#include <variant>

#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/services/report.h"

namespace engine::settings {
namespace {

using Value = std::variant<std::monostate, int, double, std::string>;  // nothing: removed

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

  // A full disk has no room for the memory file that several programs would share, and what there is of it
  // takes the last. One program alone needs none.
  State open(const std::string& path, int patience) {
    constexpr int kWholeMemoryFile = 32768;
    const State usual = open(path, patience, "NORMAL");
    if (usual != State::unusable) return usual;
    const std::string memoryFile = path + "-shm";
    if (files::size(memoryFile) < kWholeMemoryFile) files::remove(memoryFile);
    return open(path, 0, "EXCLUSIVE");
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

  // Some damage lets everything be read and nothing be written.
  bool isDamaged() {
    const Statement check = statement("PRAGMA quick_check(1)");
    return check && sqlite3_step(check.get()) == SQLITE_ROW && text(check.get(), 0) != "ok";
  }

  bool write(const std::string& key, const Value& value) {
    if (std::holds_alternative<std::monostate>(value)) return remove(key);
    bind(write_.get(), 1, key);
    if (const int* number = std::get_if<int>(&value)) sqlite3_bind_int(write_.get(), 2, *number);
    if (const double* number = std::get_if<double>(&value)) sqlite3_bind_double(write_.get(), 2, *number);
    if (const std::string* words = std::get_if<std::string>(&value)) bind(write_.get(), 2, *words);
    return change(write_.get());
  }

  static std::string text(sqlite3_stmt* row, int column) {
    const void* bytes = sqlite3_column_text(row, column);
    return {static_cast<const char*>(bytes), static_cast<size_t>(sqlite3_column_bytes(row, column))};
  }

 private:
  State open(const std::string& path, int patience, const std::string& lockingMode) {
    sqlite3* store = nullptr;
    sqlite3_open(path.c_str(), &store);
    store_.reset(store);
    sqlite3_busy_timeout(store, patience);
    run(("PRAGMA locking_mode = " + lockingMode).c_str());
    const int result = prepare();
    if (result == SQLITE_OK) return State::good;
    tell("settings in " + path + ": " + sqlite3_errmsg(store));
    close();
    const bool damaged = result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR;
    return damaged ? State::damaged : State::unusable;
  }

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

  bool remove(const std::string& key) {
    bind(remove_.get(), 1, key);
    return change(remove_.get());
  }

  static void bind(sqlite3_stmt* statement, int place, const std::string& text) {
    sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
  }

  bool change(sqlite3_stmt* statement) {
    const bool done = sqlite3_step(statement) == SQLITE_DONE;
    if (!done) tell(std::string("a setting was not stored: ") + sqlite3_errmsg(store_.get()));
    sqlite3_reset(statement);
    return done;
  }

  // Once, however often it is tried again.
  void tell(const std::string& problem) {
    if (problem != std::exchange(told_, problem)) report(problem);
  }

  std::unique_ptr<sqlite3, CloseStore> store_;
  Statement write_, remove_;
  std::string told_;
};

struct Setting {
  Value value;
  bool stored = false;
};
using Values = std::unordered_map<std::string, Setting>;

void setAside(const std::string& path) {
  const std::string aside = path + ".damaged";
  files::remove(aside + "-wal");
  files::rename(path + "-wal", aside + "-wal");  // belongs to it and must not be taken for the new file's
  files::remove(path + "-shm");
  files::rename(path, aside);
}

// Everything is kept here too: reading asks no file. What the file did not take, for want of rights or space,
// is tried again with the next change.
struct Settings {
  std::mutex mutex;
  std::string path;  // empty: they live as long as the process
  File file;
  Values values;
  bool allStored = true;

  void open(int patience) {
    if (path.empty() || file.isOpen() || tryToOpen(patience)) return;
    setAside(path);
    tryToOpen(patience);
  }

  void storeMissing() {
    open(0);
    allStored = file.isOpen() && std::all_of(values.begin(), values.end(), [this](auto& entry) {
                  return entry.second.stored || store(entry.first, entry.second);
                });
  }

  void set(const std::string& key, Value value) {
    const std::lock_guard lock(mutex);
    const auto [known, added] = values.try_emplace(key);
    Setting& setting = known->second;
    if (!added && setting.stored && setting.value == value) return;
    setting = {std::move(value)};
    if (path.empty()) return;
    if (allStored && file.isOpen())
      allStored = store(key, setting);
    else
      storeMissing();
  }

  template <class T>
  const T* get(const std::string& key) const {
    const auto known = values.find(key);
    return known == values.end() ? nullptr : std::get_if<T>(&known->second.value);
  }

 private:
  // False when it is damaged. One that cannot be used now is left alone.
  bool tryToOpen(int patience) {
    const File::State state = file.open(path, patience);
    if (state == File::State::unusable) return true;
    if (state == File::State::good && !file.isDamaged() && load() == SQLITE_OK) {
      file.sync();
      return true;
    }
    file.close();
    return false;
  }

  // What was set before the file could be opened counts.
  int load() {
    Values stored;
    const int result = file.readAll([&](const std::string& key, sqlite3_stmt* row) {
      const int kind = sqlite3_column_type(row, 1);
      if (kind == SQLITE_INTEGER) stored[key] = {sqlite3_column_int(row, 1), true};
      if (kind == SQLITE_FLOAT) stored[key] = {sqlite3_column_double(row, 1), true};
      if (kind == SQLITE_TEXT) stored[key] = {File::text(row, 1), true};
    });
    if (result == SQLITE_OK) values.merge(stored);
    return result;
  }

  bool store(const std::string& key, Setting& setting) {
    return setting.stored = file.write(key, setting.value);
  }
};

Settings& settings() {
  return lasting<Settings>();
}

}  // namespace

void open(const std::string& path) {
  constexpr int kPatience = 200;  // milliseconds, for another program that has it open
  close();
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  files::makeFolder(path.substr(0, path.rfind('/') + 1));
  all.path = path;
  all.open(kPatience);
}

void openInMemory() {
  close();
}

void flush() {
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  if (!all.allStored) all.storeMissing();
  if (all.file.isOpen()) all.file.sync();
}

void close() {
  flush();
  Settings& all = settings();
  const std::lock_guard lock(all.mutex);
  all.file.close();
  all.path.clear();
  all.values.clear();
  all.allStored = true;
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
  settings().set(key, {});
}

}  // namespace engine::settings
