/*
 * Carries people between the platform's address book and the tables and texts of its callers.
 * Reading makes one table row for each person and picks the phone, group and relation by their
 * labels. Writing parses the phone text first and fills a Person afterwards, so a text that cannot
 * be parsed is refused before the address book is touched.
 */
#include "foundation/device/ContactLib.h"

#include "foundation/text/StringLib.h"
#include "platform/services/Contacts.h"

#include <algorithm>
#include <optional>

namespace {

using Person = plat::Contacts::Person;
using Entries = QList<QPair<QString, QString>>;

const QString s_mobile = QStringLiteral("휴대폰");

// The first value under one of the labels.
QString valueOf(const Entries &entries, const QStringList &labels)
{
    // The order of the entries decides, not that of the labels: when "home" stands before "mobile"
    // in the entries, the home number is taken.
    const auto found = std::find_if(entries.begin(), entries.end(), [&](const auto &entry) {
        return labels.contains(entry.first, Qt::CaseInsensitive);
    });
    return found == entries.end() ? QString("") : found->second;
}

// The numbers by their Korean labels. Nothing when one of several has no label.
std::optional<QMap<QString, QString>> numbersIn(const QString &text)
{
    // An empty text still gives one empty item, so it ends as an empty mobile number and not as a
    // failure.
    const QStringList items = text.split(',');
    QMap<QString, QString> numbers;
    for (const QString &item : items) {
        const QStringList parts = item.split(':');
        // An item needs exactly one colon to be a label and a number; when a label comes twice,
        // the later number replaces the earlier.
        if (parts.size() == 2)
            numbers[StringLib::trimAll(parts[0])] = StringLib::trimAll(parts[1]);
        else if (items.size() == 1)
            numbers[s_mobile] = item;
        else
            return std::nullopt;
    }
    return numbers;
}

} // namespace

VxDataTable ContactLib::getContactDataTable()
{
    VxDataTable table;
    // The names, the types and the rows of searchAll() each have these eight parts in the same
    // order, so a new column has to be added to all of them.
    table.setColumnCount(8);
    table.setColumnNames("이름;전화번호;그룹;관계;이메일;주소;웹사이트;ID");
    table.setColumnTypes("varchar;varchar;varchar;varchar;varchar;varchar;varchar;int");
    return table;
}

VxDataTable ContactLib::searchAll()
{
    VxDataTable table = getContactDataTable();
    for (const Person &person : plat::service<plat::Contacts>().all()) {
        // The three blank cells stand under the columns for e-mail, address and web site.
        table.addRow({StringLib::nonString(person.name), valueOf(person.phones, {"mobile", "iPhone", "home"}),
                      valueOf(person.others, {"group"}), valueOf(person.others, {"relation"}), "", "", "", person.id});
    }
    return table;
}

bool ContactLib::insertContact(const QString &name, const QString &phoneNumber, const QString &email,
                               const QString &address)
{
    const auto numbers = numbersIn(phoneNumber);
    if (!numbers)
        return false;
    Person person;
    person.name = name;
    // Pairs the label in the phone text with the one in the address book. Only these three are
    // looked up; a number under another label is parsed but not added.
    static const Entries labels{{s_mobile, "mobile"}, {"집", "home fax"}, {"회사", "work fax"}};
    for (const auto &[korean, label] : labels) {
        if (const QString number = numbers->value(korean); !number.isEmpty())
            person.phones << qMakePair(label, number);
    }
    if (!email.isEmpty())
        person.mails << qMakePair(QString("home"), email);
    if (!address.isEmpty())
        person.addresses << qMakePair(QString("home"), address);
    return plat::service<plat::Contacts>().add(person);
}
