// Reports what the application can't report itself, because its code didn't arrive or can't be read.
// Otherwise the splash screen would stay for ever. Written for browsers that can't read the rest of the code.
addEventListener(
  'error',
  function (event) {
    var splash = document.querySelector('#splashscreen.anim-idle:not(.failed)');
    // The application starts without the other scripts, such as that of the tag manager.
    var isMissing = event.target.type === 'module';
    if (!splash || !(isMissing || /SyntaxError/.test(event.message))) return;
    var message = document.createElement('p');
    splash.classList.add('failed');
    splash.setAttribute('role', 'alert');
    splash.appendChild(message);
    if (!isMissing) {
      message.textContent = 'Please update your browser';
      return;
    }
    // The same as in `showStartFailure`.
    var retry = document.createElement('button');
    message.textContent = 'Sorla could not start. Please check your connection.';
    retry.textContent = 'Try again';
    retry.onclick = function () {
      location.reload();
    };
    addEventListener('online', retry.onclick);
    splash.appendChild(retry);
  },
  // A script that didn't arrive has an event that doesn't bubble.
  true,
);
