#pragma once

#include "launcher/VeltraToolbarView.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/TableOwner.h"

#include <QStringList>

namespace plat {
class Table;
}

// Lists the files of a folder and lets the user pick one.
class AppFileManagementView : public VeltraToolbarView, public plat::BackKeyTaker, private plat::TableOwner
{
public:
    explicit AppFileManagementView(const QRectF &frame);

    // Takes the picked file. false: the list stays. Without it a tap shows the file in another program.
    std::function<bool(const QString &path)> selectFilePath;
    void setFileFilter(const QString &extensions); // separated by ","; "": every file
    void makeFileList(const QString &folder);      // with all folders below it

    void layout() override;
    void backKeyPressed() override { onBack(); } // the form behind it stays open

private:
    int rowCount(plat::Table &) override { return int(m_list.size()); }
    double rowHeight(plat::Table &, int) override { return 44; }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &table, int row) override;
    void share(int row);

    plat::Table *m_pTable;
    QString m_strFolder;
    QStringList m_filter;
    QStringList m_list; // paths
};
