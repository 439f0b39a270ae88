/*
 * Reads stored data of several kinds, chosen by the first byte of the input. seeds() writes whole
 * examples with the sample classes and take() reads them back, so the two must agree on the letter
 * and on what follows it. XML menus and attached documents go to their readers as bare bytes; the
 * others pass through a CArchiveX, whose version map is read first. Menus are then walked to the
 * last child, and a query that comes first among the objects is also turned into statements
 * against the document of a TestForm.
 */
#include "engine/animation/AnimationKinds.h"
#include "engine/animation/AnimationManager.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/document/menu/MenuItemX.h"
#include "engine/document/menu/XmlMenuItem.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/archive/RuntimeClasses.h"
#include "samples/writer/Form.h"
#include "samples/writer/Menu.h"
#include "support/Fuzzer.h"
#include "support/TestForm.h"
#include "widgets/attachment/StoredDocument.h"

// Reads damaged objects of all classes, queries, animations, menus, XML menus and attached documents. The first byte says which.
namespace {

// The underlying type is char, so Objects + bytes puts a single byte in front. take() has no test
// for Objects: a damaged letter that fits no other kind is read as objects too.
enum Kind : char { Objects = 'o', Animations = 'a', Document = 'd', Menu = 'm', XmlMenu = 'x' };

// Queries that together have every kind of node.
std::vector<sample::ObjectPtr> queries()
{
    using namespace sample;
    // This one table serves all the queries and the inner statement, so a change to it shows in
    // each of them.
    const auto table = std::make_shared<SqlTable>("ITEM", 1);
    table->fields = {std::make_shared<SqlField>("CODE", "#CODE"), std::make_shared<SqlField>("PRICE", "#PRICE")};
    table->fields[0]->isLoadKey = true;
    table->fields[1]->kind = SqlField::Sum;
    table->fields[1]->ties = {std::make_shared<Tie>()};
    const auto condition = std::make_shared<SqlCondition>("ⓐCODE", SqlCondition::Equal, "#CODE", SqlCondition::And);
    const auto inner = std::make_shared<SubQuery>("INNER", 2);
    inner->statement = std::make_shared<Statement>("PART");
    inner->statement->tables = {table};
    const auto join = std::make_shared<Join>(Join::LeftOuter);
    join->conditions = {std::make_shared<SqlCondition>("ⓐCODE", SqlCondition::Equal, "ⓑCODE")};
    const auto procedure = std::make_shared<Procedure>("TOTAL");
    procedure->parameters = {std::make_shared<SqlParameter>("@CODE")};
    procedure->parameters[0]->variables = {"#CODE"};

    std::vector<ObjectPtr> all;
    // Goes through the modes by number, so a mode placed after FreeText would get no seed. All get
    // the table and the condition; joins, groups, order and unions are for Select only.
    for (int mode = Statement::Select; mode <= Statement::FreeText; ++mode) {
        const auto query = std::make_shared<Query>("Q", Statement::Mode(mode));
        Statement &statement = query->statement;
        statement.tables = {table};
        statement.where = {condition};
        if (mode == Statement::Select) {
            statement.tables.push_back(inner);
            statement.joins = {join};
            statement.groupBy = {std::make_shared<Expression>("ⓐCODE")};
            statement.having = {condition};
            statement.orderBy = {std::make_shared<OrderBy>("ⓑPRICE", false)};
            statement.unions = {inner->statement};
            query->navigationKeys = query->scrollKeys = {condition};
        } else if (mode == Statement::CallProcedure) {
            statement.procedures = {procedure};
        } else if (mode == Statement::FreeText) {
            query->freeText = "SELECT TOP 3 ISNULL(A, 'it''s') FROM ITEM WHERE CODE = '#CODE' AND N > #PRICE";
        }
        all.push_back(query);
    }
    return all;
}

// The form is made at the first call on a thread and then kept, so later inputs meet the same
// document and DBMaster.
VudirERer *document()
{
    thread_local const TestForm form;
    return form.document.get();
}

// Takes a query that was read through copying, opening and the making of its statements. The
// results are dropped, since only a crash or a sanitizer report counts.
void writeStatements(DocQueryMgr &query)
{
    DBMaster *master = document()->getDBMaster();
    query.copy()->toQuery(); // through the map of named values
    DocQueryMgr().open(query);
    // Odd numbers go with PresentRecord and even ones with Next, so 3 is tried with the former and
    // 4 with the latter, but no number with both.
    for (int dbKind = 0; dbKind < 8; ++dbKind)
        query.toQuery(master, dbKind % 2 ? DocQueryMgr::PresentRecord : RecordOperation::Next, dbKind);
    query.makeScrollWhereStatement(master);
    query.createParamList(master, 0);
}

// Calls itself once for each level, so the depth of the menu that was read sets the depth of the
// stack.
void walk(const TreeNodeList &nodes)
{
    for (const auto &node : nodes) {
        node->getTitle();
        walk(node->getChildNodeList());
    }
}

} // namespace

QByteArrayList Fuzzer::seeds()
{
    const QByteArray emptyFields(300, '\0'); // for records that samples/ does not describe
    QByteArrayList all;
    for (int id = 0; id < RuntimeClasses::getCount(); ++id) {
        if (const std::shared_ptr<sample::Widget> widget = sample::makeWidget(id)) {
            sample::Archive bytes;
            // The same object twice, so that reading also meets one that the archive has had
            // before.
            bytes.object(widget).object(widget);
            all << Objects + bytes.file();
        } else if (RuntimeClasses::getRuntimeClass(id)) {
            // For a class without a sample, its number and 300 zero bytes stand in for the stored
            // fields.
            all << Objects + sample::Archive().int16(id).raw(emptyFields).file();
        }
    }
    // One button is counted up through the action numbers and written each time. The loop ends
    // only when actionType() gives a negative value.
    for (const auto button = std::make_shared<sample::Action>(); button->attrib.actionType() >= 0;
         ++button->attrib.action)
        all << Objects + sample::Archive().object(button).file();
    for (int kind = 0; kind <= int(AnimationKind::SoundTTS); ++kind) {
        // Numbers for which makeAnimation gives nothing are passed over.
        if (makeAnimation(kind))
            all << Animations +
                       sample::Archive({{"_Animation", 113}}).int32(1).int32(0).int32(kind).raw(emptyFields).file();
    }
    for (const sample::ObjectPtr &query : queries())
        all << Objects + sample::Archive().object(query).file();
    // These ten values share one archive, and the loop in take() reads them one after another.
    sample::Archive values;
    for (const QVariant &value :
         QVariantList{true, 1, 2.5, QStringLiteral("text"), QDate(2024, 5, 15), QRect(1, 2, 3, 4), QByteArray("image"),
                      QVariant::fromValue(sample::Font()), QVariant::fromValue(sample::BrowseCondition()),
                      QVariant::fromValue(sample::TabPage())})
        values.objectValue(value);
    all << Objects + values.file();
    all << Document + StoredDocument::serializeFormat("picture", {});
    // Both menu seeds have an entry below another, Last below More and B below A, so walk() has a
    // level to go down.
    sample::Menu menu;
    menu.root.items = {{.title = "Orders", .form = "Orders.QPM"}, {.title = "More", .items = {{.title = "Last"}}}};
    all << Menu + menu.file();
    all << XmlMenu + QByteArray("<MenuData><MenuGroup><MenuItem><Label>A</Label><Key>k</Key><MenuGroup><MenuItem>"
                                "<Label>B</Label></MenuItem></MenuGroup></MenuItem></MenuGroup></MenuData>");
    return all;
}

void Fuzzer::take(const QByteArray &input)
{
    // Needs at least one byte, which LLVMFuzzerTestOneInput sees to. An input of just the letter
    // leaves empty bytes for the readers.
    const QByteArray bytes = input.sliced(1);
    if (input[0] == XmlMenu) {
        walk(XmlMenuItem::read(QString::fromUtf8(bytes)));
        return;
    }
    if (input[0] == Document) {
        StoredDocument::read(bytes);
        return;
    }
    CArchiveX archive(bytes);
    // The map stands at the start of the archive, so it must be read before the objects.
    archive.serializeVersionMap();
    if (input[0] == Menu) {
        MenuItemX menu;
        menu.serialize(archive);
        walk(menu.getChildNodeList());
        return;
    }
    if (input[0] == Animations) {
        (void)AnimationManager(document()).serialize(archive);
        return;
    }
    std::vector<QVariant> objects;
    // Ends at 100 objects even if the data would go on.
    while (!archive.atEnd() && objects.size() < 100)
        objects.push_back(archive.readObject());
    // front() may not be called on an empty vector, hence the test before it. The cast gives null
    // for an object of another class.
    if (DocQueryMgr *query = objects.empty() ? nullptr : objectCast<DocQueryMgr>(objects.front()))
        writeStatements(*query);
}
