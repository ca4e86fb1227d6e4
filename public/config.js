// Settings of this installation. An empty address means: the server that this page came from.
window.PLANT_SETTINGS = { apiUrl: '', cameraStream: '' }
