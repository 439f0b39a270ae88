#include "platform/services/Contacts.h"

#include "platform/core/Calls.h"
#include "platform/core/Device.h"
#include "platform/io/SaveFile.h"
#include "platform/services/ContactPicker.h"

#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace plat {

namespace {

using Person = Contacts::Person;
using Entries = QList<QPair<QString, QString>>;

QJsonArray packed(const Entries &entries)
{
    QJsonArray pairs;
    for (const auto &[label, value] : entries)
        pairs.append(QJsonArray{label, value});
    return pairs;
}

Entries unpacked(const QJsonValue &pairs)
{
    Entries entries;
    for (const QJsonValue &pair : pairs.toArray())
        entries.append({pair[0].toString(), pair[1].toString()});
    return entries;
}

// Debian offers no address book, so the phone has its own: persons.json in the device folder, else beside the app's
// settings. It is a list of {"id": "1", "name": "…", "phones": [["label", "value"], …]}, with "mails", "addresses"
// and "others" like the phones.
class ContactFile : public Contacts
{
public:
    QList<Person> all() override;
    bool add(const Person &person) override;
    void pick(std::function<void(const Person *)> done) override;

private:
    static QString path()
    {
        return (Device::folder().isEmpty() ? Device::library() : Device::folder()) + "/persons.json";
    }
    static bool read(QJsonArray &persons); // false: the file is there, but damaged

    Calls m_calls;
};

bool ContactFile::read(QJsonArray &persons)
{
    QFile file(path());
    if (!file.exists())
        return true;
    const QJsonDocument document =
        file.open(QFile::ReadOnly) ? QJsonDocument::fromJson(file.readAll()) : QJsonDocument();
    if (!document.isArray())
        qWarning("%s cannot be read", qPrintable(path()));
    persons = document.array();
    return document.isArray();
}

QList<Person> ContactFile::all()
{
    QJsonArray persons;
    read(persons);
    QList<Person> people;
    for (const QJsonValue &person : persons)
        people.append({person["id"].toString(), person["name"].toString(), unpacked(person["phones"]),
                       unpacked(person["mails"]), unpacked(person["addresses"]), unpacked(person["others"])});
    return people;
}

bool ContactFile::add(const Person &person)
{
    QJsonArray persons;
    if (!read(persons))
        return false;
    int last = 0;
    for (const QJsonValue &other : persons)
        last = std::max(last, other["id"].toString().toInt());
    persons.append(QJsonObject{{"id", QString::number(last + 1)},
                               {"name", person.name},
                               {"phones", packed(person.phones)},
                               {"mails", packed(person.mails)},
                               {"addresses", packed(person.addresses)},
                               {"others", packed(person.others)}});
    SaveFile file(path());
    return file.open(QFile::WriteOnly) && file.write(QJsonDocument(persons).toJson()) > 0 && file.commit();
}

void ContactFile::pick(std::function<void(const Person *)> done)
{
    if (Controller *top = Controller::top())
        top->present(std::make_shared<ContactPicker>(all(), std::move(done)), true);
    else
        m_calls.after(0, [done] { done(nullptr); });
}

} // namespace

std::unique_ptr<Contacts> Contacts::make()
{
    return std::make_unique<ContactFile>();
}

} // namespace plat
