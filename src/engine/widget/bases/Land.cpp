/*
 * Lets a widget exchange its value, pass record operations to its form and restart lists through
 * the linked search. prepareSerialSearch() has to run first: it resolves the reference variable
 * into weak pointers to the linked widgets and to the lists, each list with its condition.
 * serialSearch() then goes through the lists, asks each linked widget for its conditions on that
 * list, joins them and starts the list. It uses the targets which those widgets gathered
 * themselves, so one that is not prepared yet adds no condition.
 */
#include "engine/widget/bases/Land.h"

#include "engine/app/AppSetting.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/page/OrderAtom.h"
#include "engine/roles/DataList.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Information.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/action/ActionAttrib.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/WholeNumber.h"

#include <QFileInfo>
#include <QScopedValueRollback>

namespace {

const QString linkedSearch = QStringLiteral("@연결검색"); // in a reference variable

bool isBrowse(const CAtom *atom)
{
    return isA(atom, AtomKind::Browse);
}

// The kinds of widget that may add a condition to a linked search. A list is one of them, since
// its selected row can narrow another list.
bool isLinkable(const CAtom *atom)
{
    return isBrowse(atom) || isA(atom, AtomKind::Combo) || isA(atom, AtomKind::Radio) || isA(atom, AtomKind::Check);
}

// false: the widget is no list or chart.
bool startQuery(CAtom *atom)
{
    DataList *list = atom ? atom->asDataList() : nullptr;
    if (list)
        list->browseStart(0);
    return list != nullptr;
}

// Joins conditions without a stray operator. With where "A=1" and operation " OR ", the piece
// "B=2" gives "A=1 OR B=2", while an empty piece or a second "A=1" leaves "A=1".
void extend(QString &where, const QString &piece, const QString &operation)
{
    if (piece.isEmpty())
        return;
    where = where.isEmpty() || where == piece ? piece : where + operation + piece;
}

} // namespace

QString Land::getContentString(bool) const
{
    return getProperVar();
}

void Land::setContentString(const QString &text, bool)
{
    setDisplayData(StringLib::nonString(text));
    refresh();
}

// Empty text stays an empty string even for a number field, so that a script can tell an empty
// field from 0. Without a record, value is left untouched.
void Land::setReturnValue(const QString &text, VariantX &value) const
{
    if (text.isEmpty() && getAttrib())
        value.setValueWithString("");
    else
        setTypedValue(text, value);
}

void Land::setTypedValue(const QString &text, VariantX &value) const
{
    if (!getAttrib())
        return;
    // A record that is no InputScndAttrib has no type of its own and gives plain text.
    const auto *attrib = getAttrib<InputScndAttrib>();
    switch (attrib ? attrib->getType() : InputScndAttrib::Char) {
    case InputScndAttrib::Int:
        value = wholeNumber(text);
        break;
    case InputScndAttrib::Float:
    case InputScndAttrib::Double:
        value.setValueWithDouble(Kiss::toDouble(text));
        break;
    default:
        value.setValueWithString(text);
    }
}

// Records of the form

int Land::onDBIO(bool load, int operation, CAtom *param)
{
    // Without an information object nothing is loaded or saved, and the answer is 0, not the -1 of
    // a failure.
    return m_pInformation ? m_pInformation->DBIO(load, operation, this, param) : 0;
}

// An action's record can ask for a step after saving, which is then part of the operation itself.
// Any other record saves plainly.
int Land::onSaveEdit()
{
    const auto *attrib = getAttrib<ActionAttrib>();
    if (!attrib || !attrib->isAfterSave())
        return onDBIO(false, RecordOperation::Save);
    return onDBIO(false, attrib->isAfterSaveIncrease() ? RecordOperation::SaveAndNumber : RecordOperation::SaveAndKeep);
}

int Land::onDelete()
{
    return onDBIO(false, RecordOperation::Delete);
}

int Land::onPrevNextRecord(int operation)
{
    return onDBIO(true, operation);
}

bool Land::onBrowseSearch()
{
    // The reference variable is passed whole as the name here, while the linked search splits it
    // into lists and columns.
    return startQuery(findAtom(getRefProperVar(), isBrowse));
}

bool Land::onChartDraw()
{
    return startQuery(findAtom(getRefProperVar(), [](const CAtom *other) { return isA(other, AtomKind::ChartAtom); }));
}

bool Land::review()
{
    return m_pInformation && m_pInformation->review();
}

// The linked search

bool Land::checkSerialSearch() const
{
    return getRefProperVar().contains(linkedSearch);
}

// Without its marker, "LIST.CODE.NAME,OTHER.ID" gives two items: LIST with the columns
// "CODE.NAME", and OTHER with "ID". Only the first full stop parts the list from its columns.
QList<Land::SearchItem> Land::searchItems(const QString &refProperVar)
{
    QList<SearchItem> items;
    const QStringList texts = StringLib::serialRollBackParsing(refProperVar).remove(linkedSearch).split(u',');
    for (const QString &text : texts)
        items.append({text.section(u'.', 0, 0), text.section(u'.', 1)});
    return items;
}

// Each run builds both collections anew. If the marker is gone from the variable, the old ones
// stay, but serialSearch() then stops at the same test.
void Land::prepareSerialSearch()
{
    if (!checkSerialSearch())
        return;
    const QList<SearchItem> items = searchItems(getRefProperVar());
    gatherEqualRefVarAtom(items);
    gatherTargetBrowseAtom(items);
}

void Land::gatherEqualRefVarAtom(const QList<SearchItem> &items)
{
    m_oaEqualRefVarAtom.clear();
    if (!getOrderAtom())
        return;
    for (const SearchItem &item : items) {
        if (item.browse.isEmpty())
            continue;
        for (CAtom *atom : getAllAtomList()) {
            auto *other = dynamic_cast<Land *>(atom);
            if (!other || !isLinkable(other) || !other->checkSerialSearch())
                continue;
            const QList<SearchItem> others = searchItems(other->getRefProperVar());
            // One list in common is enough to link two widgets. concateRelateWhere() later picks
            // the conditions that fit the list being searched.
            if (std::any_of(others.begin(), others.end(),
                            [&](const SearchItem &same) { return same.browse == item.browse; }))
                m_oaEqualRefVarAtom.push_back(shared(other));
        }
    }
}

void Land::gatherTargetBrowseAtom(const QList<SearchItem> &items)
{
    m_oaTargetBrowseAtom.clear();
    for (const SearchItem &item : items) {
        CAtom *browse = findAtom(item.browse, isBrowse);
        DataList *list = browse ? browse->asDataList() : nullptr;
        if (!list)
            continue;
        QStringList columns; // columns that the list has; each takes its own value
        QStringList conditions;
        // A column without a clause is left out of both lists, so they stay in step: if only NAME
        // of "CODE.NAME" gives one, there is one condition and the columns become "NAME".
        for (const QString &column : item.browseVar.split(u'.')) {
            if (const QString where = list->makeWhereClause(this, column); !where.isEmpty()) {
                columns.append(column);
                conditions.append(where);
            }
        }
        // A list without any condition is no target, so this widget's search does not start it.
        if (!conditions.isEmpty())
            m_oaTargetBrowseAtom.push_back({shared(browse), conditions.join(u" AND "), columns.join(u'.')});
    }
}

// A list that is gone stays in the answer as null, so that each index still matches
// getSerialSearchWhere().
std::vector<CAtom *> Land::getTargetBrowseAtom() const
{
    std::vector<CAtom *> lists;
    for (const SearchTarget &target : m_oaTargetBrowseAtom)
        lists.push_back(target.browse.lock().get());
    return lists;
}

QStringList Land::getSerialSearchWhere() const
{
    QStringList conditions;
    for (const SearchTarget &target : m_oaTargetBrowseAtom)
        conditions.append(target.where);
    return conditions;
}

void Land::serialSearch()
{
    // An event during the search may lead back here. The flag ends that inner call, which would
    // otherwise start the same lists again.
    if (m_bSearching || !checkSerialSearch())
        return;
    // A search raises events, which may change or remove any of these widgets.
    const std::shared_ptr<Land> self = shared(this);
    // Declared after self, so the flag is reset before self lets go of the widget, which may be
    // the last hold on it.
    const QScopedValueRollback searching(m_bSearching, true);
    // A copy, because an event that runs prepareSerialSearch() would rebuild the member in the
    // middle of this loop.
    const std::vector<SearchTarget> targets = m_oaTargetBrowseAtom;
    for (const SearchTarget &target : targets) {
        const std::shared_ptr<CAtom> browse = target.browse.lock();
        const auto *source = dynamic_cast<Land *>(browse.get());
        if (!browse || (source && source->m_bSearching)) // lists that are linked in a circle
            continue;
        QString all;
        QString any; // check boxes widen the search
        for (const std::weak_ptr<Land> &equal : m_oaEqualRefVarAtom) {
            const std::shared_ptr<Land> atom = equal.lock();
            if (!atom)
                continue;
            if (isA(atom.get(), AtomKind::Check))
                any = concateRelateWhere(browse.get(), *atom, any, QStringLiteral(" OR "));
            else
                all = concateRelateWhere(browse.get(), *atom, all, QStringLiteral(" AND "));
        }
        // AND binds more tightly than OR in SQL, hence the brackets: "X=1 AND Y=2" and "Z=3 OR
        // Z=4" give "X=1 AND Y=2 AND (Z=3 OR Z=4)". If no widget has a condition, where is empty
        // and the list is started all the same.
        const QString where = all.isEmpty() ? any : any.isEmpty() ? all : all + " AND (" + any + ')';
        if (DataList *list = browse->asDataList())
            list->browseStartWithWhere(where, false);
    }
}

// Takes the other widget's own targets for this list and lets that widget fill in its value. A
// widget without a value answers "", which extend() skips.
QString Land::concateRelateWhere(const CAtom *browse, const Land &equalRefVarAtom, const QString &where,
                                 const QString &operation) const
{
    QString extended = where;
    for (const SearchTarget &target : equalRefVarAtom.m_oaTargetBrowseAtom) {
        if (target.browse.lock().get() == browse)
            extend(extended, equalRefVarAtom.parsingWhere(target.where, target.browseVar, browse->getDBIndex()),
                   operation);
    }
    return extended;
}

// An empty value means no condition, not a comparison with an empty text. replace() fills every
// #VALUE, so conditions on two columns both get this widget's one value.
QString Land::parsingWhere(const QString &where, const QString &, int dbIndex) const
{
    const QString value = serialSearchValue();
    if (value.isEmpty())
        return "";
    const AppSetting *setting = appSetting();
    const DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(dbIndex) : nullptr;
    return QString(where).replace(QLatin1String("#VALUE"), sealed(sqlText(value, source)));
}

// Scripts

ScriptResult Land::get_LabelProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<LabelAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value:
    case MemberId::Title:
        value.setValueWithString(attrib->getTitle());
        return ScriptResult::Done;
    case MemberId::Picture:
        value.setValueWithString(attrib->imagePath());
        return ScriptResult::Done;
    }
    return ScriptResult::NotServed;
}

ScriptResult Land::set_LabelProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<LabelAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Value:
    case MemberId::Title:
        attrib->setTitle(value.toStringX());
        break;
    case MemberId::Picture:
        // An empty path does not clear the picture; it is turned down before anything changes.
        if (value.toStringX().isEmpty())
            return ScriptResult::NoRecord;
        // If no file is found, the old picture stays and the answer is still Done. Otherwise key
        // and path change together, so that the path a script reads belongs to the picture in use.
        if (const std::shared_ptr<ObjectImage> image = makeImage(value.toStringX())) {
            attrib->setImageKey(attrib->getKeyFromImage(image));
            attrib->setImagePath(image->imagePath());
        }
        break;
    default:
        return ScriptResult::NotServed;
    }
    refresh();
    return ScriptResult::Done;
}

std::shared_ptr<ObjectImage> Land::makeImage(const QString &relativePath) const
{
    QString path = pathInApp(relativePath);
    if (!QFileInfo(path).isFile()) {
        // For file systems that tell letter cases apart: if "a/pic.png" is missing, three
        // characters are cut off, the full stop stays, and "a/pic.PNG" is tried.
        const QString ending = QFileInfo(relativePath).suffix();
        path = pathInApp(relativePath.chopped(ending.size()) + ending.toUpper());
    }
    if (!QFileInfo(path).isFile())
        return nullptr;
    auto image = std::make_shared<ObjectImage>();
    image->setImagePath(path);
    return image;
}

// A list is executed anew, while other widgets are only refreshed.
ScriptResult Land::raw_LandAction(int id, const CVarArrayX &, VariantX &value)
{
    if (id != MemberId::Redraw)
        return ScriptResult::NotServed;
    if (isBrowse(this))
        directExecute();
    else
        refresh();
    value.setValueWithBool(true);
    return ScriptResult::Done;
}
