#pragma once

#include "samples/widgets/ReportList.h"
#include "samples/writer/Form.h"

// What the forms of the stock app share.
namespace sample {

Form stockForm(const QString &title);                                        // with its band and the database
int visibleHeight(const Form &form);                                         // what a phone shows of it at once
ReportBrowse &addReport(Form &form, const QString &name, const QRect &rect); // with lines and stripes
// Columns of another type than "char" stand right.
BrowseAtom &addColumn(BrowseAttrib &list, const QString &label, const QString &tableAndField, int width,
                      const QString &type = QStringLiteral("char"));

} // namespace sample
