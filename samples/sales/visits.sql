CREATE TABLE Schedule (Serialnum INTEGER PRIMARY KEY AUTOINCREMENT, Startdate TEXT, Enddate TEXT, Title TEXT, Content TEXT, BackColor TEXT, FontColor TEXT);
