#pragma once

#include <QString>

#include <map>
#include <memory>

struct sqlite3;

// Keeps together what is written to files of this device while it lasts: a program that is killed meanwhile leaves all of
// it in the file, or nothing. Statements that fail undo only themselves. One inside another is a part of it.
class LocalTransaction
{
public:
    using File = std::shared_ptr<sqlite3>; // closes with its last user

    LocalTransaction();
    ~LocalTransaction(); // commits too
    Q_DISABLE_COPY(LocalTransaction)

    [[nodiscard]] bool commit(); // and ends it. false: a file took nothing, since the disk is full for example
    void rollBack();             // undoes all of it, and ends it

    // For LocalDbService
    static LocalTransaction *current(); // nullptr: each statement is committed by itself
    bool holds(const QString &path) const { return m_files.contains(path); }
    File file(const QString &path) const;            // nullptr: what was written there is lost already
    bool add(const QString &path, const File &file); // false: it cannot be written

private:
    std::map<QString, File> m_files;
};
