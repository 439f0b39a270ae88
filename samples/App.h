#pragma once

#include "samples/writer/Menu.h"
#include "samples/writer/Package.h"

namespace sample {

// A sample app, to which one file for each form adds its form, its tables and what a user does there.
class App
{
public:
    App(const QString &id, const QString &name); // begins with a menu of its forms
    explicit App(Package whole, const QStringList &visit = {});

    // A form with an item of the menu. The steps are those of the driver; the last one closes the form.
    void offer(const QString &formName, const Form &form, const QStringList &visit = {"close"});
    // Runs a file of samples/ on the app's database, "ID.db" with the module key "ID" in capitals.
    void runSql(const QString &file);

    bool isEmpty() const;      // without a form or a page
    QStringList round() const; // the steps from the library through all forms and back

    Package package;   // takes further files and settings, and the forms that only other forms open
    QStringList steps; // once the app is open

private:
    bool isBook() const;

    Menu m_menu;
};

// The bytes of an SQLite file after these statements. They run on the file `before`, or on a new one.
QByteArray makeDatabase(const QByteArray &sql, const QByteArray &before = {});

// Where the apps look for their server unless they are told.
constexpr char LocalServer[] = "http://127.0.0.1:8080";

QList<App> allApps(const QString &server = LocalServer); // without the empty ones

} // namespace sample
