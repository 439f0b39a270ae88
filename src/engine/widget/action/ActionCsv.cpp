// Buttons that write the rows of a list to a CSV file, or read such a file into a list.

#include "engine/app/AppManager.h"
#include "engine/data/DataNotice.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/DataList.h"
#include "engine/roles/FileChooser.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionJobs.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/VxCSVParser.h"
#include "foundation/values/VxDataTable.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"

#include <QDir>
#include <QFileInfo>
#include <QRegularExpression>

namespace {

// The list that the reference variable names first; a button that names itself or nobody means the first list.
const DataList *listToExport(const Action &button)
{
    const QString name = button.getRefProperVar().section(u',', 0, 0).trimmed();
    CAtom *atom = button.getDocument()->getAtomByVaName(name.isEmpty() ? button.getProperVar() : name);
    if (atom == &button) {
        atom = nullptr;
        for (CAtom *other : button.getAllAtomList()) {
            if (isA(other, AtomKind::Browse)) {
                atom = other;
                break;
            }
        }
    }
    return atom ? atom->asDataList() : nullptr;
}

QString field(QString value)
{
    static const QRegularExpression lineBreak(QStringLiteral("\\r\\n|[\\r\\n]"));
    value.replace(lineBreak, QStringLiteral(" "));
    if (value.contains(u',') || value.contains(u'"'))
        value = '"' + value.replace(u'"', QLatin1String("\"\"")) + '"';
    return value + ',';
}

// One line with the titles of the columns, one for each row, and a comma behind every field.
QString createCSV(const VxDataTable &table, const QStringList &titles)
{
    QStringList labels;
    QList<int> columns; // two columns with one title are one: the later counts
    for (int i = 0; i < qMin(table.columnCount(), int(titles.size())); ++i) {
        const qsizetype known = labels.indexOf(titles.at(i));
        if (known >= 0) {
            columns[known] = i;
        } else {
            labels.append(titles.at(i));
            columns.append(i);
        }
    }
    QString text;
    for (int row = 0; row < table.getRowCount(); ++row) {
        if (row == 0) {
            for (const QString &label : labels)
                text += field(label);
            text += '\n';
        }
        for (int column : columns)
            text += field(table.getAtRowIndex(row, column));
        text += '\n';
    }
    return text;
}

void write(const AppSetting &setting, const QString &name, const QString &text)
{
    if (name.isEmpty())
        return;
    const QString root = AppManager::getModelRootPath(setting.appId());
    const QString folder = root + "/csv";
    if (FileLib::isPlainName(name) && !root.isEmpty() && QDir().mkpath(folder) &&
        FileLib::makeFile(folder + '/' + name + ".csv", text.toUtf8()))
        return;
    VxLog::info(QStringLiteral("CSV export: %1 cannot be written in app %2").arg(name, setting.appId()));
    tellNotice("Table not written");
}

} // namespace

void ActionJobs::exportCsv(Action &button)
{
    const auto *attrib = button.getAttrib<ActionAttrib>();
    if (!attrib || !attrib->isPrint() || !button.getDocument())
        return;
    const DataList *list = listToExport(button);
    const VxDataTable *table = list ? list->dataTable() : nullptr;
    const std::shared_ptr<AppSetting> setting = button.getDocument()->sharedAppSetting();
    if (!table || list->columnTitles().isEmpty() || !setting)
        return;
    const auto answered = [text = createCSV(*table, list->columnTitles()), setting](int answer, const QString &name) {
        if (answer == 1)
            write(*setting, name, text);
    };
    plat::show({.title = plat::Bundle::text("Action_file export"),
                .text = plat::Bundle::text("Action_name enter"),
                .buttons = {plat::Bundle::text("Action_cancel"), plat::Bundle::text("Action_save")},
                .asksText = true,
                .hint = plat::Bundle::text("Action_file name"),
                .answered = answered});
}

void ActionJobs::importCsv(Action &button)
{
    FileChooser *chooser = FileChooser::sharedInstance();
    const AppSetting *setting = button.appSetting();
    if (!button.screenView() || !chooser || !setting)
        return;
    const auto picked = [weak = std::weak_ptr(shared(&button))](const QString &path) {
        const std::shared_ptr<Action> self = weak.lock();
        if (!self || !self->getDocument())
            return true;
        CAtom *target = self->getDocument()->getAtomByVaName(self->getRefProperVar());
        const bool isCsv = QFileInfo(path).suffix().compare(QLatin1String("csv"), Qt::CaseInsensitive) == 0;
        if (!isCsv || !target || (!isA(target, AtomKind::DBGridEx) && !target->asRowScroll()))
            return false;
        // Empty fields are kept, or what stands behind them would come into the wrong columns.
        QList<QStringList> rows = VxCSVParser::arrayWithCSVFile(path, true);
        if (rows.isEmpty()) { // a spreadsheet may have saved the file in an old encoding
            tellNotice("Unreadable File");
            return true;
        }
        if (rows.last().join(QString()).isEmpty()) // the empty line after the last line break
            rows.removeLast();
        if (!rows.isEmpty())
            target->setExcelValue(rows, 0, false);
        return true;
    };
    chooser->choose({.folder = AppManager::getModelRootPath(setting->appId()),
                     .filter = "csv",
                     .title = plat::Bundle::text("Choose File"),
                     .parent = button.screenView(),
                     .picked = picked});
}
