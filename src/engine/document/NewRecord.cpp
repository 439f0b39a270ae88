#include "engine/document/NewRecord.h"

#include "engine/data/DBInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/FollowingRecords.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/DateField.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/text/StringLib.h"

#include <QScopedValueRollback>

#include <algorithm>

namespace {

constexpr int longestNumber = 8000; // letters; a damaged form may name any length

bool hasText(const CAtom *atom)
{
    return !atom->getContentString(false).isEmpty();
}

bool numbersItself(const CAtom *atom)
{
    const auto *attrib = atom->getAttrib<InputScndAttrib>();
    return attrib && attrib->isAutoLoad() && attrib->isAutoInc();
}

bool lacksNumber(const CAtom *atom)
{
    return numbersItself(atom) && !hasText(atom);
}

FieldMaster *fieldOf(const CAtom &atom)
{
    const DBMaster *master = atom.getDBMaster();
    return master ? master->getField(atom.getFieldIndex()) : nullptr;
}

// The number that follows this one, as long as the field wants it. A field of characters gets the number with its
// prefix: else it would take the first digits for that when they are alike.
QString nextNumber(CAtom &atom, const InputScndAttrib &attrib, const QString &number)
{
    auto *date = dynamic_cast<DateField *>(&atom);
    const bool isDay = date && number.size() == 8;
    qint64 next = number.section(u'.', 0, 0).toLongLong() + 1;
    if (isDay)
        next = date->nIsDateAtom() != 0 ? 0 : date->getDateIncrease(number).toLongLong();
    QString text = number;
    const FieldMaster *field = fieldOf(atom); // nullptr: the number only shows
    if (attrib.getType() == InputScndAttrib::Int)
        text = QString::number(next);
    else if (attrib.getType() == InputScndAttrib::Char)
        text = atom.getDBInfo(DBInfo::Prefix) +
               QString::number(next).rightJustified(field ? qMin(field->getFieldLen(), longestNumber) : 0, u'0');
    return isDay && text.size() == 8 ? date->getValueToDateFormat(text) : text;
}

// The column begins with the text, whatever signs of a pattern it holds.
QString beginsWith(const QString &column, const QString &text, const DataSourceInfo &source)
{
    QString pattern = text;
    for (const QChar sign : QStringView(u"!%_["))
        pattern.replace(sign, QString("!") + sign);
    const char *escape = pattern == text ? "" : " ESCAPE '!'";
    return column + " LIKE '" + sqlText(pattern, &source) + "%'" + escape;
}

// For records with the same keys. None, as long as one of these has no value.
QStringList conditionsOf(const QList<CAtom *> &keys)
{
    QStringList conditions;
    for (const CAtom *key : keys) {
        if (key->getDBInfo(DBInfo::Field).isEmpty() || !hasText(key))
            return {};
        conditions.append(key->getDBInfo(DBInfo::Field) + '=' + key->getDBInfo(DBInfo::Value));
    }
    return conditions;
}

} // namespace

int NewRecord::start()
{
    m_bLacksNumber = false;
    if (!m_document.getDBMaster())
        return 0;
    int numbered = 0;
    takeHandedOver();
    FollowingRecords(&m_document).beginInsert();
    for (const MultiList &loadFields : m_document.searchLoadFieldArray()) {
        if (!std::ranges::any_of(loadFields, numbersItself))
            continue;
        int unused = RecordOperation::Load;
        prepareDBIO(loadFields, unused);
        ++numbered;
    }
    m_document.calculateAll(); // a formula may read the present date, or a value of the opening form
    return numbered;
}

void NewRecord::handOver(const CAtom &atom, const QString &text)
{
    if (!atom.getScrollAtom() && !atom.getProperVar().isEmpty())
        m_handedOver[atom.getProperVar()] = text;
}

// What the user cannot enter, such as the hidden number of the order to which a line belongs, holds for all records.
// The key of the record itself does not.
void NewRecord::takeHandedOver()
{
    const auto isKept = [this](const CAtom *atom) {
        const Attrib *attrib = atom->getAttrib();
        const auto *field = atom->getAttrib<InputScndAttrib>();
        return attrib && (attrib->isHidden() || attrib->isReadOnly() || attrib->isDisabled()) &&
               !(field && field->isAutoInc()) && m_handedOver.contains(atom->getProperVar());
    };
    const std::vector<MultiList> records = m_document.searchLoadFieldArray();
    for (const auto &[name, text] : QMap(m_handedOver).asKeyValueRange()) {
        CAtom *atom = m_document.getAtomFromName(name);
        const auto isKey = [&](const MultiList &keys) {
            return keys.contains(atom) && std::ranges::all_of(keys, isKept);
        };
        if (!atom || !isKept(atom) || hasText(atom) || std::ranges::any_of(records, isKey))
            continue;
        atom->setContentString(text, true);
        atom->refresh();
        atom->onRunOperate();
    }
}

bool NewRecord::prepareDBIOArray(const std::vector<MultiList> &records, const CAtom *typedKey, int &dbioOption)
{
    m_bLacksNumber = false;
    if (typedKey && typedKey->getInsertMode() == SqlKind::Insert) {
        // The user corrects the key of a new record. He does not ask for the last record of the table, or that of
        // today.
        if (!hasText(typedKey) && !numbersItself(typedKey))
            return false;
        dropNumber(*typedKey);
    }
    bool isReady = false;
    for (const MultiList &loadFields : records)
        isReady = prepareDBIO(loadFields, dbioOption) || isReady;
    if (!isReady && !records.empty())
        FollowingRecords(&m_document).beginInsert();
    return isReady;
}

// The number of a new record may count within a department, say. In another department a stored record can have the
// same.
void NewRecord::dropNumber(const CAtom &typedKey)
{
    for (const MultiList &keys : m_document.searchLoadFieldArray()) {
        for (CAtom *key : keys) {
            if (keys.contains(&typedKey) && key != &typedKey && hasFoundNumber(*key))
                key->setContentString("", false);
        }
    }
}

// Finds the number of the last record, or that of a new one, for a key that does so by itself. False: it is a new one.
bool NewRecord::prepareDBIO(const MultiList &loadFieldList, int &dbioOption)
{
    QList<CAtom *> keys;
    bool isNew = false;
    loadFieldList.forEach([&](CAtom *atom) {
        const auto *attrib = atom->getAttrib<InputScndAttrib>();
        if (!attrib || atom->hasLeft())
            return;
        if (lacksNumber(atom)) {
            isNew = giveNumber(*atom, keys) || isNew;
            if (m_bLacksNumber)
                return;
        } else if (attrib->isAutoLoad() && !hasText(atom)) {
            atom->setContentString(loadLastNumber(*atom, keys), true);
            dbioOption = RecordOperation::Load;
        }
        keys.append(atom);
    });
    if (m_bLacksNumber && std::ranges::any_of(loadFieldList, lacksNumber))
        return false;
    if (!isNew || std::ranges::none_of(loadFieldList, hasText))
        return true;
    loadFieldList.forEach([](CAtom *atom) { atom->onRunOperate(); });
    return false;
}

// False: the key has got no number. A server that has not answered is not asked again.
bool NewRecord::giveNumber(CAtom &key, const QList<CAtom *> &keysBefore)
{
    const QString last = m_bLacksNumber ? QString() : loadLastNumber(key, keysBefore);
    m_bLacksNumber = last.isNull();
    if (m_bLacksNumber)
        return false;
    key.setContentString(last, true);
    const QString shown = key.getContentString(false);
    const bool isNumber = StringLib::isNumber(shown);
    key.setContentString(isNumber ? nextNumber(key, *key.getAttrib<InputScndAttrib>(), shown) : shown, true);
    if (FieldMaster *field = fieldOf(key))
        field->setOwnNumber();
    return isNumber;
}

bool NewRecord::hasFoundNumber(const CAtom &key)
{
    const FieldMaster *field = fieldOf(key);
    return field && field->isOwnNumber();
}

bool NewRecord::findNumbers()
{
    const QScopedValueRollback reading(g_userWaits, true);
    m_bLacksNumber = false;
    for (const MultiList &keys : m_document.searchLoadFieldArray()) {
        if (FollowingRecords::isScrollList(keys) || keys.getAt(0)->getInsertMode() != SqlKind::Insert)
            continue;
        dropTakenNumbers(keys);
        int unused = RecordOperation::Load;
        if (std::ranges::any_of(keys, lacksNumber))
            prepareDBIO(keys, unused);
    }
    return !m_bLacksNumber;
}

// Empties numbers that another form has saved on a file of this device. Servers find the next one by themselves.
void NewRecord::dropTakenNumbers(const MultiList &keys)
{
    const AppSetting *setting = m_document.appSetting();
    QList<CAtom *> keysBefore;
    for (CAtom *key : keys) {
        const DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(key->getDBIndex()) : nullptr;
        if (source && source->isLocalDb() && numbersItself(key) && hasFoundNumber(*key)) {
            const QString last = loadLastNumber(*key, keysBefore), own = key->getContentString(true);
            const bool isText = key->getAttrib()->isCharType();
            if (isText ? last >= own : last.toLongLong() >= own.toLongLong())
                key->setContentString("", false);
        }
        keysBefore.append(key);
    }
}

// "": the table is empty. Null for a key that counts on: the server did not answer.
QString NewRecord::loadLastNumber(const CAtom &key, const QList<CAtom *> &keysBefore) const
{
    AppSetting *setting = m_document.appSetting();
    DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(key.getDBIndex()) : nullptr;
    const QString field = key.getDBInfo(DBInfo::Field);
    const QString table = key.getDBInfo(DBInfo::Table);
    if (!source || field.isEmpty() || table.isEmpty())
        return "";

    QStringList conditions = conditionsOf(keysBefore);
    const QString prefix = key.getDBInfo(DBInfo::Prefix);
    if (!prefix.isEmpty())
        conditions.append(beginsWith(field, prefix, *source));
    QString sql = "SELECT MAX(" + field + ") FROM " + source->owner() + table;
    if (!conditions.isEmpty())
        sql += " WHERE " + conditions.join(" AND ");
    const QString number =
        DbHandler(setting).openScalar(sql, *source,
                                      RequestInfo(m_document.modelUID(), m_document.getFormTitle(), key.getProperVar(),
                                                  CAtom::getEventString(RequestCause::Lookup)));
    if (!numbersItself(&key))
        return StringLib::nonString(number);
    return number.isEmpty() && !number.isNull() ? "0" : number;
}
