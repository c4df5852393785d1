// The key-value store of the player's preferences and progress marks.
// Any thread may call; nothing waits for the disk.
#pragma once

#include <string>

namespace engine::settings {

// Opens the store in a file; a damaged one is set aside as "NAME.damaged" and a new one started. As long as
// it cannot be opened or written, each change tries again; then what was set meanwhile counts.
void open(const std::string& path);
void openInMemory();  // tests, and as long as nothing was opened
void flush();         // waits until everything set so far has reached the file
void close();

// A number stored as int reads as bool and the other way round;
// anything else that does not fit reads as the default.
bool getBool(const std::string& key, bool otherwise = false);
int getInt(const std::string& key, int otherwise = 0);
float getFloat(const std::string& key, float otherwise = 0);
std::string getText(const std::string& key, const std::string& otherwise = "");

void setBool(const std::string& key, bool value);
void setInt(const std::string& key, int value);
void setFloat(const std::string& key, float value);
void setText(const std::string& key, const std::string& value);
void remove(const std::string& key);

}  // namespace engine::settings
